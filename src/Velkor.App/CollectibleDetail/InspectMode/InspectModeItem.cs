using System.Numerics;

namespace Velkor.InspectMode;

/// <summary>From where a card is looked at while somebody holds it: how near, and which part of it lies in the middle.</summary>
sealed class InspectModeItem
{
    /// <summary>The shares of the window that stay free beside a card at its usual distance.</summary>
    static readonly Vector2 border = new(0.12f, 0.2f);

    const float MostZoom = 0.5f;

    /// <summary>A little lower than the middle, since the bar below is higher than the buttons above.</summary>
    const float Raised = 0.02f;

    Vector2 card = Vector2.One, window = Vector2.One;

    /// <summary>From −1, nearest, to 1.</summary>
    public float NormalizedZoom { get; private set; }

    /// <summary>From the card's middle to its edges, −1 to 1.</summary>
    public Vector2 NormalizedPan { get; private set; }

    float Distance => Pose.DistanceFor(card, window.X / window.Y, border: border) * (1 + MostZoom * NormalizedZoom);

    /// <summary>All that is seen at the card's distance.</summary>
    Vector2 Seen
    {
        get
        {
            var view = new Pose(default, Quaternion.Identity).ViewAt(Distance, window.X / window.Y);
            return new(view.Width, view.Height);
        }
    }

    public Pose Pose => new(new Vector3(NormalizedPan * card / 2 - new Vector2(0, Raised * Seen.Y), -Distance), Quaternion.Identity);

    public void Measure(Vector2 size, Vector2 room) => (card, window) = (Vector2.Max(size, Vector2.One), Vector2.Max(room, Vector2.One));

    public void Reset() => (NormalizedZoom, NormalizedPan) = (0, default);

    /// <summary>Moves the card with the hand, by a share of the window.</summary>
    public void Move(Vector2 way) => Look(NormalizedPan * card / 2 - way * Seen);

    /// <summary>Brings it nearer, or away; what is below the pointer stays there.</summary>
    /// <param name="at">The pointer's place as a share of the window.</param>
    public void Zoom(float nearer, Vector2 at)
    {
        var before = Seen;
        NormalizedZoom = Math.Clamp(NormalizedZoom - nearer, -1, 1);
        Look(NormalizedPan * card / 2 + (at - new Vector2(0.5f)) * (before - Seen));
    }

    void Look(Vector2 middle) => NormalizedPan = Vector2.Clamp(middle / (card / 2), -Vector2.One, Vector2.One);
}
