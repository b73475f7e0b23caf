/*
 * Checks the frame time, device names and free space that the engine derives from the machine.
 */
namespace Starlume.Engine.Tests.Core;

public sealed class MachineTests
{
    [Theory]
    [InlineData(0, 60, 15)]
    [InlineData(30, 144, 33.33)]
    [InlineData(60, 60.05, 14.99)]
    [InlineData(240, 60, 15)]
    public void A_frame_rate_limit_holds_only_below_the_displays_rate(int limit, float refreshRate, double milliseconds)
    {
        using var world = new Headless();
        Screen.FrameRateLimit = limit;
        Screen.RefreshRate = refreshRate;
        Assert.Equal(milliseconds, Screen.ShortestFrameSeconds * 1000, precision: 2);
    }

    [Fact]
    public void The_device_is_described_by_bare_values_on_every_system() =>
        Assert.All([Device.Model, Device.Processor], text => Assert.Matches(@"^(?!model name)[^\s:].*\S$", text));

    [Fact]
    public void A_disk_that_cannot_be_asked_counts_as_having_room()
    {
        using var world = new Headless();
        Directory.Delete(Files.DataFolder, recursive: true);
        Assert.True(Device.FreeMegabytes() > 0);
    }
}
