/*
 * Writes a sample picture and sound to the data folder and loads them into one film panel, then
 * points a second panel at a path that is not written here, so that its failure can be seen.
 */
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>A film with its controls, one that cannot be had, and tips for those who wait.</summary>
public static class FilmScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.OneAndHalf);
        page.AddTitle("Film", TypeSize.Headline);
        var (film, missing) = (VideoPanel.Make(page), VideoPanel.Make(page));
        film.Owner.Asks(height: 420);
        missing.Owner.Asks(height: 300);
        TipCycler.Make(page);
        Routine.Start(page, async token =>
        {
            var path = Path.Combine(AppRun.Current.DataFolder, "sample.webp");
            var picture = await SampleFilm.Picture(token);
            await AppRun.Current.Outside.Run(() =>
            {
                File.WriteAllBytes(path, picture);
                // Takes the name of the picture with another ending, and both must be on disk
                // before LoadAsync below.
                File.WriteAllBytes(Path.ChangeExtension(path, ".wav"), SampleFilm.Sound());
            }, token);
            await film.LoadAsync(new Uri(path).AbsoluteUri);
            await missing.LoadAsync(new Uri(path + ".gone").AbsoluteUri);
        });
    }
}
