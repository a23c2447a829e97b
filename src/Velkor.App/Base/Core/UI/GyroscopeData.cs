using System.Numerics;

namespace Velkor;

/// <summary>How the app is being tilted. Listeners get the same object each time, with new values.</summary>
public sealed class GyroscopeData
{
    /// <summary>The turn since the last calibration.</summary>
    public Quaternion calculatedAttitude { get; internal set; } = Quaternion.Identity;

    public bool isShaking { get; internal set; }

    /// <summary>False where nothing can tell of a tilt; effects then move by themselves.</summary>
    public bool isSupported { get; internal set; }
}
