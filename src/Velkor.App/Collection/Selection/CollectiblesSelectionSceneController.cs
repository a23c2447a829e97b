using Velkor.Collectibles;
using Velkor.Services;

namespace Velkor;

/// <summary>Asks for cards on a screen of its own, and goes back with the answer.</summary>
public sealed class CollectiblesSelectionSceneController(CollectiblesSelectionSceneController.CollectiblesSelectionSceneData opened) : ScreenControllerBase, IEditableInitializer
{
    CollectiblesSelectionController? selection;

    public sealed record CollectiblesSelectionSceneData : CollectiblesSelectionData
    {
        public Action<IReadOnlyDictionary<CollectibleModel, int>?, GeneralResponseCode, string?>? OnComplete { get; init; }
    }

    public static void Build(SceneObject screen, CollectiblesSelectionSceneData opened) => screen.Add(new CollectiblesSelectionSceneController(opened));

    protected override void OnStart()
    {
        selection = Owner.New("Selection").Fill().Add<CollectiblesSelectionController>();
        Run(async _ =>
        {
            var (chosen, code, message) = await selection.SelectCollectiblesAsync(opened);
            opened.OnComplete?.Invoke(chosen, code, message);
            // the choice ends as well when the person has gone elsewhere
            if (IsRunning) NavigateBack();
        });
    }

    public Task<bool> TryHaltAsync() => selection?.MayLose() ?? Task.FromResult(true);
}
