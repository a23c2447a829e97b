using Velkor.Profile;
using Velkor.Services;

namespace Velkor.Customization;

/// <summary>A face or a word as the backend tells it.</summary>
public sealed record CustomizationDefinitionData
{
    public string? Id { get; init; }
    public string? Name { get; init; }

    /// <summary>One of the constants of <see cref="CustomizationDefinition"/>.</summary>
    public string? CustomizationType { get; init; }

    /// <summary>"unlock" for what has to be won.</summary>
    public string? Acquisition { get; init; }

    /// <summary>How it is seen before: "hidden", "disabled" or "unknown".</summary>
    public string? LockedVisibility { get; init; }
    public bool IsDefault { get; init; }

    /// <summary>A record of its own as text, with the "image" or the "title".</summary>
    public string? Data { get; init; }
    public string? WonFrom { get; init; }
    public string? ProductId { get; init; }
    public int Gems { get; init; }
}

public sealed record FetchDefinitionsResponse(List<CustomizationDefinitionData>? CustomizationDefinitions);
public sealed record FetchCustomizationResponse(List<CustomizationData>? CustomizationInstances);
public sealed record CustomizationResponse(CustomizationData? CustomizationInstance);

/// <summary>Faces and titles at the backend.</summary>
public sealed class CustomizationService : Service<CustomizationService>
{
    public async Task<ServiceResult<CustomizationOptions>> FetchDefinitions(CancellationToken token = default) =>
        (await Post<FetchDefinitionsResponse>("users://customization_definitions/find_available", new Request(), token)).Select(static answer => new CustomizationOptions(answer.CustomizationDefinitions));

    /// <summary>What several people show, by the ids of their profiles.</summary>
    public async Task<ServiceResult<Dictionary<string, ProfileCustomization>>> FetchCustomizations(IReadOnlyCollection<string> profileIds, CancellationToken token)
    {
        var request = new Request();
        request.FilterFields["profile_id"] = profileIds;
        return (await Post<FetchCustomizationResponse>("users://customization_instances/find", request, token)).Select(static answer =>
            (answer.CustomizationInstances ?? []).Where(static one => one.ProfileId is not null).ToDictionary(static one => one.ProfileId!, static one => new ProfileCustomization(one)));
    }

    /// <summary>What the person who is signed in shows.</summary>
    public async Task<ServiceResult<CustomizationData>> FetchCreateCustomization(CancellationToken token = default) =>
        (await Post<CustomizationResponse>("users://customization_instances/find_create", new Request(), token)).Select(static answer => answer.CustomizationInstance);

    /// <param name="choices">What is shown in each of the places that change. An empty id leaves a word out.</param>
    public async Task<ServiceResult<CustomizationData>> SelectMultipleCustomizations(IReadOnlyCollection<(string Type, string Id)> choices) =>
        (await NetworkUtility.Insist(() => Post<CustomizationResponse>("users://customization_instances/select", new
        {
            CustomizationType = choices.Select(static choice => choice.Type).ToList(),
            CustomizationSelection = choices.Select(static choice => choice.Id).ToList(),
        }))).Select(static answer => answer.CustomizationInstance);
}
