using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Services.Packs;

namespace Velkor.Services.Mail;

/// <summary>A letter in the person's inbox.</summary>
public sealed record MailInstance(string Id, string? Status, DateTime CreatedAt, MailDefinition? MailDefinition)
{
    public bool IsOpened => Status == "opened";
}

public sealed record MailDefinition(string? Title, string? Message, RedeemableData? Redeemable, List<DeeplinkDTO>? Deeplinks);
public sealed record DeeplinkDTO(string? Url, string? Title, List<string>? Args);

/// <summary>Letters, and the packs that nobody has opened yet.</summary>
public sealed record Inbox(IReadOnlyList<MailInstance> Letters, IReadOnlyList<PackInstanceModel> Packs, IReadOnlyDictionary<string, PackDefinitionModel> Kinds);

/// <summary>The inbox at the backend.</summary>
public sealed class MailService : Service<MailService>
{
    const string Instances = "mail://mail_instances/";

    public async Task<ServiceResult<Inbox>> Find(CancellationToken token)
    {
        var (writing, packing) = (Post<MailResponse>(Instances + "find_available", token: token), PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId, token));
        var (letters, packs) = (await writing, await packing);
        if (!letters.HasData || !packs.IsSuccess) return (letters.HasData ? packs : (ServiceResult)letters).With<Inbox>(null);
        var kinds = packs.Data is { Count: > 0 } some ? (await PacksManager.Existing.GetGroupedPackDefinitionsAsync([.. some.Select(static pack => pack.PackId ?? "").Distinct()], token)).Data : null;
        return letters.Select(found => new Inbox(found.MailInstances ?? [], packs.Data ?? [], kinds ?? new Dictionary<string, PackDefinitionModel>()));
    }

    public Task<ServiceResult> Open(string letter) => Post(Instances + "open", new { InstanceId = letter });

    public Task<ServiceResult> Delete(string letter) => Post(Instances + "remove", new { InstanceId = letter });

    public Task<ServiceResult<ClaimMailData>> Claim(string letter, string operationId) => Post<ClaimMailData>(Instances + "claim", new { InstanceId = letter, OperationId = operationId });

    /// <summary>Letters that were never opened; all packs that wait are one more.</summary>
    public async Task<int?> CountUnread(CancellationToken token)
    {
        var (letters, packs) = (Get<CountResponse>(Instances + "available_count", token: token), Get<CountResponse>("packs://pack_instances/unopened_count", token: token));
        return ((await letters).Data?.Count, (await packs).Data?.Count) is ({ } unread, { } unopened) ? unread + (unopened > 0 ? 1 : 0) : null;
    }

    public sealed record MailResponse(List<MailInstance>? MailInstances);
    public sealed record ClaimMailData(RedemptionResponseData? RedemptionResponse);
}
