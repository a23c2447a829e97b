using System.Text;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Harness;

public sealed class BackendSeamTests
{
    /// <summary>Signs in, waits, hears an event; says what was seen and when.</summary>
    static string Play()
    {
        using var app = new AppDriver();
        using var person = app.NewClient();
        app.Meanwhile(person.BecomeGuest);
        var heard = new StringBuilder($"{person.Profile} {person.Token} {app.Clock.GetTimestamp()}");
        using (app.Run.Enter())
        {
            var socket = new WebSocketChannel("wss://events-dev.services.test/socket", [new("X-QUREL-AUTH", person.Token!)]);
            socket.Received += message => heard.Append($" {app.Stage.Time.Frame} {Encoding.UTF8.GetString(message)}");
            app.Await(socket.Connect);
            app.Push("""{"to": "one"}""", person.Profile);
            app.Step();
            socket.DeliverMessages();
            app.Await(socket.Close);
        }
        return heard.ToString();
    }

    [Fact]
    public void The_real_backend_gives_the_same_run_again()
    {
        var first = Play();
        Assert.EndsWith("""{"to": "one"}""", first);
        Assert.Equal(first, Play());
    }
}
