using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;

namespace Velkor.Arcade;

/// <summary>The prizes that lie there for some days.</summary>
public sealed record ArcadeInstanceData(string Id, DateTime ExpiresAt, List<PrizeData>? Prizes, ArcadeDefinition? ArcadeDefinition);

/// <param name="PlayCost">What each play costs, the first one first.</param>
public sealed record ArcadeDefinition(List<CurrencyCostData>? PlayCost);
public sealed record PrizeData(bool Claimed, RedeemableData? Redeemable);

/// <param name="ArcadeEnergy">Tickets that were earned and lie above what the purse holds.</param>
public sealed record TicketData(int Max, int Number, int ArcadeEnergy, DateTime NextUpdateTs);

/// <param name="DripInterval">In seconds.</param>
public sealed record ArcadeConfigData(int DripInterval, int DripAmount);

public sealed record ArcadeFindResponse(
    ArcadeInstanceData? ArcadeInstance, Dictionary<string, PackDefinitionModel>? PacksMap, int MaxAdsPerDay, [property: System.Text.Json.Serialization.JsonPropertyName("ads_watched_last_24_hours")] int AdsWatched);

public sealed record TicketWalletResponse(TicketData? Tickets, ArcadeConfigData? ArcadeConfig);
public sealed record ArcadePlayResponse(ArcadeInstanceData? ArcadeInstance, RedemptionResponseData? RedemptionResponse, int PrizeIndex, TicketData? Tickets);

/// <summary>The arcade at the backend.</summary>
public sealed class ArcadeService : Service<ArcadeService>
{
    /// <summary>The prizes and the tickets of the person.</summary>
    public async Task<ServiceResult<ArcadeState>> Find(CancellationToken token)
    {
        var (finding, counting) = (Post<ArcadeFindResponse>("arcade://arcade_instances/find_available", token: token), Post<TicketWalletResponse>("arcade://tbr/get_wallet", token: token));
        var (board, wallet) = (await finding, await counting);
        return wallet.HasData ? board.Select(found => found.ArcadeInstance is null ? null : new ArcadeState(found, wallet.Data)) : wallet.Select(static _ => (ArcadeState?)null);
    }

    /// <summary>Whether a play waits for its answer, perhaps begun on a screen that has been left since.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Takes the tickets and says what they bring. Until its answer has come it stays the same press, also when the prizes tell already that one was won.</summary>
    public async Task<ServiceResult<ArcadePlayResponse>> Play(ArcadeState state)
    {
        IsPlaying = true;
        try
        {
            return await NetworkUtility.Press(PressOf(state), press => Play(state.Id, press));
        }
        finally
        {
            IsPlaying = false;
        }
    }

    /// <summary>Whether a play is paid, and nobody knows yet what it has brought.</summary>
    public static bool IsUnanswered(ArcadeState state) => NetworkUtility.IsUnanswered(PressOf(state));

    static string PressOf(ArcadeState state) => $"play {state.Id}";

    Task<ServiceResult<ArcadePlayResponse>> Play(string instance, string operationId) =>
        Post<ArcadePlayResponse>("arcade://arcade_instances/play", new { InstanceId = instance, OperationId = operationId });
}
