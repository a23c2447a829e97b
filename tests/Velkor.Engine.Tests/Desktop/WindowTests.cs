using SDL;
using Velkor.Engine.Desktop;

namespace Velkor.Engine.Tests.Desktop;

public sealed class WindowTests : EngineTest
{
    [Fact]
    public void Steps_keep_their_pace_and_catch_up_only_a_little()
    {
        var schedule = new StepSchedule(Clock);
        Assert.Equal(1, schedule.Take());
        Assert.Equal(0, schedule.Take());
        Assert.Equal(17, schedule.MillisecondsLeft);
        Pass(17);
        Assert.Equal(1, schedule.Take());
        // waking a little late each time must not slow the pace
        var steps = 0;
        for (var i = 0; i < 100; i++)
        {
            Pass(schedule.MillisecondsLeft + i % 5);
            steps += schedule.Take();
        }
        Assert.Equal(100, steps);
        Pass(40);
        Assert.InRange(schedule.Take(), 2, 3);
        Pass(60_000);
        Assert.Equal(4, schedule.Take());
        Assert.Equal(0, schedule.Take());
    }

    void Pass(int milliseconds) => Clock.Now += TimeSpan.FromMilliseconds(milliseconds);

    [Theory]
    [InlineData(1920, 1080, 546, 972)]
    [InlineData(3840, 2160, 1093, 1944)]
    [InlineData(600, 1600, 600, 1067)]
    public void The_first_window_is_a_phone_of_nine_tenths_of_the_monitor(int monitorWidth, int monitorHeight, int width, int height) =>
        Assert.Equal((width, height), WindowPlace.FirstSize(monitorWidth, monitorHeight));

    [Theory]
    [InlineData("かな", 1, 1)]
    [InlineData("a😀b", 2, 3)]
    [InlineData("a😀b", -1, 4)]
    [InlineData("ab", 9, 2)]
    public void The_cursor_of_an_input_method_stands_between_whole_characters(string text, int characters, int at) =>
        Assert.Equal(at, TypedText.CursorIn(text, characters));

    [Fact]
    public void A_finger_leaves_the_pressed_mouse_alone_and_gets_the_lowest_number_again()
    {
        var fingers = new Fingers();
        fingers.Touch(Fingers.Mouse);
        Assert.Equal((1, 2, 1), (fingers.Touch((SDL_FingerID)70), fingers.Touch((SDL_FingerID)71), fingers.Lift((SDL_FingerID)70)));
        fingers.Lift(Fingers.Mouse);
        Assert.Equal((0, 2), (fingers.Touch((SDL_FingerID)72), fingers.Touch((SDL_FingerID)71)));
        Assert.Equal(3, fingers.LiftAll());
        Assert.Equal(0, fingers.Touch((SDL_FingerID)73));
    }
}
