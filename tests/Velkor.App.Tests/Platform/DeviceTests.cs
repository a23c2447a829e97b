using Velkor.Device;
using Velkor.Engine;
using Velkor.Settings;

namespace Velkor.App.Tests;

public sealed class DeviceTests : PictureTest
{
    [Fact]
    public void A_shared_picture_lies_in_a_file_and_its_text_on_the_clipboard()
    {
        using var picture = PictureLoader.Decode(Draw(40, 20, SkiaSharp.SKColors.Red)).Picture!;
        Assert.True(Await(Sharing.Share("Look at this", "https://velkor.example/1", picture)));
        Assert.Equal("Look at this\n\nhttps://velkor.example/1", Stage.Host.Clipboard);
        var file = Assert.Single(Directory.EnumerateFiles(Run.DataFolder, "Velkor *.png"));
        using var saved = PictureLoader.Decode(File.ReadAllBytes(file)).Picture!;
        Assert.Equal((40, 20), (saved.Width, saved.Height));
    }

    [Fact]
    public void The_device_vibrates_only_for_those_who_want_that()
    {
        var vibration = VibrationManager.Create();
        vibration.Vibrate(1);
        AppSettings.SetValueForSetting(AppSettings.VIBRATION_EFFECT_ENABLED, false);
        vibration.Vibrate(1);
        Assert.Equal(1, vibration.Count);
    }
}
