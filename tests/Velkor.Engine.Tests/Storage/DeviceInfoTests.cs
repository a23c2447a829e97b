namespace Velkor.Engine.Tests;

public sealed class DeviceInfoTests : EngineTest
{
    [Fact]
    public void The_device_keeps_its_id_and_can_be_described_in_a_header()
    {
        var device = DeviceInfo.Current;
        Assert.True(Await(Preferences.Current.Save()));
        using (var later = new AppRun(new RunOptions { DataFolder = Folder, Clock = Clock, Seed = 2 }))
        using (later.Enter())
            Assert.Equal(device.Id, DeviceInfo.Current.Id);
        Assert.All([device.Id, device.Model, device.SystemName], text => Assert.Matches("^[!-~]([ -~]*[!-~])?$", text));
        Assert.True(device.FreeSpace(Folder) > 0);
    }
}
