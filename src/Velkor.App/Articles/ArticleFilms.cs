using Velkor.UI;

namespace Velkor.Articles;

/// <summary>The films of a page: one plays where it is seen, stops when it is not, and only one is heard.</summary>
sealed class ArticleFilms : Component, ILateUpdated
{
    readonly List<VideoPanel> films = [];

    /// <summary>Those that the person has stopped or seen to the end are not begun again.</summary>
    readonly HashSet<VideoPanel> left = [];

    /// <summary>Those that have made room for something else. They go on once one has looked elsewhere.</summary>
    readonly HashSet<VideoPanel> resting = [];

    /// <summary>Those that could not be had, and whether one has looked elsewhere since: then they are fetched again.</summary>
    readonly Dictionary<VideoPanel, bool> missing = [];
    VideoPanel? playing;

    public void Clear()
    {
        films.Clear();
        left.Clear();
        resting.Clear();
        missing.Clear();
        playing = null;
    }

    public void Add(VideoPanel film)
    {
        films.Add(film);
        film.OnError.Add(_ => missing[film] = false);
        film.OnVideoLoaded.Add(_ => missing.Remove(film));
        film.OnPlaybackStateChanged.Add(plays =>
        {
            if (plays)
            {
                if (playing != film) Pause();
                playing = film;
                left.Remove(film);
            }
            else if (playing == film)
            {
                playing = null;
                if (!IsCovered && IsSeen(film) && !resting.Contains(film)) left.Add(film);
            }
        });
    }

    /// <summary>Something else is about to be looked at.</summary>
    public void Pause()
    {
        if (playing.Live() is not { } film) return;
        resting.Add(film);
        film.Pause();
    }

    public void OnLateUpdate()
    {
        if (films.Count == 0) return;
        foreach (var one in films)
            if (missing.ContainsKey(one)) LookFor(one);
        resting.RemoveWhere(film => !IsSeen(film));
        if (playing is { } film && (IsCovered || !IsSeen(film))) film.Pause();
        if (playing is not null || IsCovered) return;
        films.Find(film => film.LoadingStatus == VideoPanel.LoadStatus.LOADED && !left.Contains(film) && !resting.Contains(film) && IsSeen(film))?.Play();
    }

    void LookFor(VideoPanel film)
    {
        if (!IsSeen(film)) missing[film] = true;
        else if (missing[film])
        {
            missing[film] = false;
            film.TryAgain();
        }
    }

    // a message wants to be read
    static bool IsCovered => PopupManager.Instance is { HasQuestion: true };

    // at least its half
    bool IsSeen(VideoPanel film) => film.Owner.IsActive && Stage.Drawing.SeenArea(film.Owner) is var seen && seen.Height * 2 >= film.Transform.Height;
}
