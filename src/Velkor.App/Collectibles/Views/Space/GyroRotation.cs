using System.Numerics;

namespace Velkor;

/// <summary>Turns its object as the app is being tilted, from the way it stood when it was made. While nothing tilts, it costs nothing.</summary>
public sealed class GyroRotation : Component
{
    Quaternion initRotation;

    /// <summary>How much of each angle it follows; zero leaves an axis alone, a negative number turns against it.</summary>
    public Vector3 AxisWeight { get; init; } = Vector3.One;

    protected override void OnCreate() => initRotation = Transform.Rotation;
    protected override void OnEnable() => GyroscopeManager.Instance?.Register(GyroRotate);
    protected override void OnDisable() => GyroscopeManager.Instance?.Deregister(GyroRotate);

    void GyroRotate(GyroscopeData data)
    {
        var angles = Angles.ToDegrees(data.calculatedAttitude);
        Transform.Rotation = initRotation * Angles.FromDegrees(new Vector3(Signed(angles.X), Signed(angles.Y), Signed(angles.Z)) * AxisWeight);
    }

    // half of a small turn to the left is a smaller one to the left
    static float Signed(float degrees) => degrees > 180 ? degrees - 360 : degrees;
}
