using Material.Icons;
using Velkor.Services;

namespace Velkor.UI;

/// <summary>How a loading ended.</summary>
public readonly record struct Loaded(bool IsEmpty, string? Problem)
{
    public static readonly Loaded Full = new(false, null);
    public static readonly Loaded Nothing = new(true, null);

    /// <summary>An empty text leaves it to the area to say what the last call of the backend has met.</summary>
    public static Loaded Failed(string problem = "") => new(false, problem);
}

/// <summary>
/// An area whose content must be fetched. It shows that it loads, the content, that there is none, or what went wrong with a way to try again:
/// whoever uses it cannot forget one of them.
/// </summary>
public sealed class ContentArea : Component
{
    Func<CancellationToken, Task<Loaded>> load = null!;
    SceneObject content = null!;
    SceneObject? shown;
    Routine? loading;

    /// <summary>What is said where there is nothing.</summary>
    public (MaterialIconKind Icon, string Title, string Text) Empty { get; set; } = (MaterialIconKind.CardsOutline, I2Loc.Get("Common/NOTHING_HERE"), "");

    public bool IsLoading => loading?.IsRunning == true;

    /// <summary>Makes an area in which a function fetches the content and puts it into <paramref name="content"/>.</summary>
    public static ContentArea Make(SceneObject parent, Func<CancellationToken, Task<Loaded>> load, out SceneObject content)
    {
        // in a column or row it takes the room that the others leave
        var item = parent.New("Content area").Fill().Asks(0, 0, 1, 1);
        var area = item.Add<ContentArea>();
        area.content = content = item.New("Content").Fill();
        area.load = load;
        return area;
    }

    protected override void OnStart() => Reload();

    /// <summary>Fetches the content anew. What is seen stays until the new one is there.</summary>
    public void Reload()
    {
        loading?.Stop();
        loading = Run(async token =>
        {
            var waits = shown == content ? Owner.AddSpinner(Space.Three).Owner.At(Point.Top, Space.Three, Space.Three, 0, -Space.Half) : null;
            if (waits is null) Show(Owner.AddSpinner().Owner);
            Loaded outcome;
            try
            {
                outcome = await load(token);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                AppRun.Current.Log.Exception(exception, $"The content of {Owner.Path} could not be loaded.");
                outcome = Loaded.Failed();
            }
            finally
            {
                waits?.Destroy();
            }
            token.ThrowIfCancellationRequested();
            if (outcome.Problem is { } problem) ShowFailure(problem);
            else if (outcome.IsEmpty) Show(Owner.AddNotice(Empty.Icon, Empty.Title, Empty.Text));
            else Show(content);
        });
    }

    /// <summary>Gives up what is being fetched, and takes away what was said about it.</summary>
    public void Stop()
    {
        loading?.Stop();
        if (shown != content) Show(content);
    }

    void ShowFailure(string problem)
    {
        var words = FailureWords.ForLastCall();
        Show(Owner.AddNotice(MaterialIconKind.CloudOffOutline, words.Title, problem != "" ? problem : words.Text, I2Loc.Get("Error/Try Again"), Reload));
    }

    void Show(SceneObject next)
    {
        if (shown != content && shown.Live() is { } before)
        {
            before.SetActive(false);
            before.Destroy();
        }
        shown = next;
        content.SetActive(next == content);
    }
}
