using System.Numerics;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class VideoPanelTests : AppTest
{
    readonly VideoPanel film, missing;

    public VideoPanelTests()
    {
        App.OpenAlone("Film");
        var panels = App.Stage.Root.GetAllBelow<VideoPanel>();
        (film, missing) = (panels[0], panels[1]);
        App.Until(() => film.LoadingStatus == VideoPanel.LoadStatus.LOADED && missing.LoadingStatus == VideoPanel.LoadStatus.FAILED, seconds: 120);
    }

    Found Button(string name) => App.FindAll(Role.Button).First(button => button.Label == name);

    [Fact]
    public void It_plays_stops_and_begins_again()
    {
        // a double click plays it, too
        Button("Play").Press(2);
        App.Wait(0.9);
        // the controls fade away while nobody moves
        var shown = film.Owner.GetAllBelow<Group>().Find(static group => group.Owner.Name == "Controls")!;
        Assert.InRange(shown.Alpha, 0, 0.9f);
        var middle = film.Transform.Position;
        App.Stage.Input.Move(0, new Vector2(middle.X + 30, App.Stage.Size.Y - middle.Y) * App.Stage.PixelScale);
        App.Step(2);
        Assert.Equal(1, shown.Alpha);
        Assert.InRange(film.Progress, 0.2, 0.6);
        Button("Pause").Press();
        var at = film.Progress;
        App.Wait(0.5);
        Assert.Equal((at, true), (film.Progress, film.IsPaused));
        Button("Play").Press();
        App.Until(() => film.IsCompleted);
        Button("Play again").Press();
        App.Wait(0.1);
        Assert.InRange(film.Progress, 0, 0.2);
        App.Until(() => film.IsCompleted);
        App.FindAll(Role.Slider)[0].Press();
        Button("Play").Press();
        Assert.InRange(film.Progress, 0.4, 0.6);
    }

    [Fact]
    public void A_finger_and_the_keyboard_bring_its_controls_back_before_they_press_any()
    {
        film.LoopPlayback = true;
        Button("Play").Press();
        var controls = film.Owner.Find("Controls")!.Get<Group>()!;
        var middle = film.Transform.Position;
        var finger = new Vector2(middle.X, App.Stage.Size.Y - middle.Y) * App.Stage.PixelScale;
        App.Stage.Input.Leave(0);
        App.Wait(2);
        Touch();
        Assert.Equal((true, 1), (film.IsPlaying, controls.Alpha));
        App.Wait(0.5);
        Touch();
        Assert.False(film.IsPlaying);

        film.Play();
        film.Owner.GetBelow<Button>()!.Select();
        App.Wait(2);
        Assert.Equal(0, controls.Alpha);
        App.Press(Key.Tab);
        Assert.Equal((true, 1), (film.Owner.GetBelow<Slider>()!.IsSelected, controls.Alpha));

        void Touch()
        {
            App.Stage.Input.Press(0, finger);
            App.Step(2);
            App.Stage.Input.Release(0, finger);
            App.Stage.Input.Leave(0);
            App.Step();
        }
    }

    [Fact]
    public void Asked_for_again_on_its_way_it_comes_once()
    {
        using (App.Run.Enter())
        {
            var address = new Uri(Path.Combine(AppRun.Current.DataFolder, "sample.webp")).AbsoluteUri;
            _ = film.LoadAsync(address);
            film.Cleanup();
            _ = film.LoadAsync(address);
        }
        App.Until(() => film.LoadingStatus != VideoPanel.LoadStatus.LOADING);
        Assert.Equal(VideoPanel.LoadStatus.LOADED, film.LoadingStatus);
    }

    [Fact]
    public void Nobody_hears_it_who_has_switched_the_sounds_off()
    {
        var sound = film.Owner.GetBelow<SoundSource>()!;
        Assert.False(sound.IsMuted);
        film.Owner.SetActive(false);
        SoundManager.SetSoundOn(false);
        film.Owner.SetActive(true);
        Assert.True(sound.IsMuted);
        film.Mute = false;
        Assert.True(sound.IsMuted);
    }

    [Fact]
    public void Out_of_sight_it_stands_still_and_its_bar_leads_to_any_moment()
    {
        App.FindAll(Role.Slider)[0].Press();
        Assert.InRange(film.Progress, 0.45, 0.55);
        Button("Play").Press();
        App.Wait(0.2);
        film.Owner.SetActive(false);
        App.Wait(3);
        Assert.InRange(film.Progress, 0.5, 0.7);
        film.Owner.SetActive(true);
        App.Wait(0.2);
        Assert.True(film.IsPlaying);
    }

    [Fact]
    public void One_that_could_not_be_had_says_so_and_is_fetched_again_when_it_is_played()
    {
        Assert.True(App.SeesText("The film cannot be played."));
        var failures = 0;
        missing.OnError.Add(_ => failures++);
        App.FindAll(Role.Button).Last(static button => button.Label == "Try again").Press();
        App.Until(() => failures == 1);
        Assert.False(missing.IsPlaying);
    }

    [Fact]
    public void In_an_article_one_that_could_not_be_had_is_fetched_again_when_it_comes_back_into_view()
    {
        var films = App.Stage.Root.New("Article").Add<Velkor.Articles.ArticleFilms>();
        films.Add(missing);
        var failures = 0;
        missing.OnError.Add(_ => failures++);
        missing.TryAgain();
        App.Until(() => failures == 1);
        App.Wait(2);
        Assert.Equal(1, failures);
        missing.Owner.SetActive(false);
        App.Step(3);
        missing.Owner.SetActive(true);
        App.Until(() => failures == 2);
        App.Wait(2);
        Assert.Equal(2, failures);
    }
}
