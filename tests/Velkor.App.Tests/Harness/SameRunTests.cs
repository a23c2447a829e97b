using System.Net;
using System.Text;
using System.Threading.Channels;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Velkor.Testing;

namespace Velkor.App.Tests.Harness;

/// <summary>
/// Twelve parts of an app talk to a server at the same time, with expiring tokens, slow answers, time-outs and pushed events. However busy the
/// machine is, everything must happen in the same order and at the same app time.
/// </summary>
public sealed class SameRunTests
{
    const int Parts = 12, Runs = 40;

    [Fact]
    public void The_same_test_is_the_same_run_on_a_busy_machine()
    {
        var traces = new string[Runs];
        Parallel.For(0, Runs, new ParallelOptions { MaxDegreeOfParallelism = 16 }, run =>
        {
            using var server = new Server(noise: new Random(run));
            using var app = new AppDriver();
            traces[run] = new Client(app, server).Play();
        });
        Assert.Single(traces.Distinct());
        Assert.Contains("time-out", traces[0]);
        Assert.Contains("heard", traces[0]);
        Assert.Equal(Parts * 4, traces[0].Split("got").Length - 1);
    }

    sealed class Client(AppDriver app, Server server)
    {
        readonly StringBuilder trace = new();
        string token = "none";
        Task<string>? refresh;
        int left = Parts;

        public string Play()
        {
            server.Clock = app.Clock;
            server.Pushing = app.Work.Expect;
            app.Open(root =>
            {
                _ = app.Run.Outside.Listen(async stop => await server.Events.Reader.ReadAsync(stop), (string news) => Note($"heard {news}"));
                for (var part = 0; part < Parts; part++) _ = Part(part);
            });
            app.Until(() => left == 0, seconds: 60);
            return trace.ToString();
        }

        void Note(string text) => trace.AppendLine($"{app.Stage.Time.Frame} {app.Clock.GetTimestamp()} {text}");

        async Task Part(int part)
        {
            for (var i = 0; i < 4; i++)
            {
                var what = i == 1 && part % 5 == 4 ? "slow" : i == 3 && part % 4 == 1 ? "stuck" : i == 2 && part % 3 == 0 ? "news" : "item";
                Note($"{part} got {await Get($"{what}/{part}-{i}")}");
                if (i == 2) await Task.Delay(TimeSpan.FromMilliseconds(500), app.Clock);
            }
            left--;
        }

        async Task<string> Get(string path)
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(10), app.Clock);
            while (true)
            {
                var with = token;
                try
                {
                    if (await app.Run.Outside.Run(stop => Ask(path, with, stop), timeout.Token) is { } answer) return answer;
                }
                catch (OperationCanceledException)
                {
                    return $"time-out of {path}";
                }
                if (with != token) continue;
                token = await (refresh ??= Get("refresh/0"));
                refresh = null;
            }
        }

        async Task<string?> Ask(string path, string with, CancellationToken stop)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, path);
            request.Headers.TryAddWithoutValidation("Authorization", with);
            using var response = await server.Http.SendAsync(request, stop);
            return response.StatusCode == HttpStatusCode.Unauthorized ? null : await response.Content.ReadAsStringAsync(stop);
        }
    }

    sealed class Server : IDisposable
    {
        readonly WebApplication web;
        readonly Random noise;
        int lastId, tokenUses;
        string token = "";

        public readonly HttpClient Http;
        public readonly Channel<string> Events = Channel.CreateUnbounded<string>();
        public TimeProvider Clock = null!;
        public Action Pushing = null!;

        public Server(Random noise)
        {
            this.noise = noise;
            var builder = WebApplication.CreateSlimBuilder();
            builder.Logging.ClearProviders();
            builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
            web = builder.Build();
            web.MapGet("/{what}/{name}", Answer);
            web.Start();
            Http = new HttpClient { BaseAddress = new Uri(web.Urls.First()) };
        }

        async Task<IResult> Answer(string what, string name, HttpRequest request)
        {
            lock (noise)
                if (noise.Next(4) == 0) Thread.SpinWait(noise.Next(200_000));
            if (what == "refresh") return Results.Text(token = $"token {++lastId}");
            if (request.Headers.Authorization != token || ++tokenUses % 9 == 0) return Results.Text("expired", statusCode: 401);
            if (what == "slow") await Task.Delay(TimeSpan.FromSeconds(2), Clock);
            if (what == "stuck") await Task.Delay(TimeSpan.FromSeconds(100), Clock, request.HttpContext.RequestAborted);
            if (what == "news") _ = Push($"news {++lastId}");
            return Results.Text($"{what} {name}: {++lastId} at {Clock.GetTimestamp()}");
        }

        // it reaches the app some time after the answer, or before
        async Task Push(string news)
        {
            Pushing();
            await Task.Yield();
            lock (noise) Thread.SpinWait(noise.Next(100_000));
            Events.Writer.TryWrite(news);
        }

        public void Dispose()
        {
            Http.Dispose();
            web.StopAsync().GetAwaiter().GetResult();
            web.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }
}
