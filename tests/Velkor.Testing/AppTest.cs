using System.Diagnostics;
using System.Reflection;
using System.Runtime.ExceptionServices;
using Xunit;
using Xunit.Sdk;

namespace Velkor.Testing;

/// <summary>
/// A test that drives the app: it has a run, a clock and a data folder of its own. When it fails, a picture of that moment is saved.
/// </summary>
public abstract class AppTest : IDisposable
{
    readonly int thread = Environment.CurrentManagedThreadId;
    readonly AppDriver app;
    bool isFailed;

    protected AppTest(AppDriverOptions? options = null)
    {
        app = new AppDriver(options);
        AppDomain.CurrentDomain.FirstChanceException += PictureFailure;
    }

    protected AppDriver App
    {
        get
        {
            app.TakeThread();
            return app;
        }
    }

    // The moment of the failure is when the assertion is thrown: later the screen is gone.
    void PictureFailure(object? sender, FirstChanceExceptionEventArgs e)
    {
        if (isFailed || e.Exception is not XunitException || Environment.CurrentManagedThreadId != thread) return;
        var calls = new StackTrace().GetFrames().Select(frame => frame.GetMethod()).OfType<MethodBase>().ToList();
        // Assert.Throws waits for this one
        if (calls.Exists(method => method.Name == "RecordException")) return;
        isFailed = true;
        var test = calls.Find(method => method.IsDefined(typeof(FactAttribute), true));
        try
        {
            App.Screenshot($"failed {GetType().Name}.{test?.Name}");
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine($"No picture of the failure could be saved: {exception.Message}");
        }
    }

    public virtual void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= PictureFailure;
        GC.SuppressFinalize(this);
        App.Dispose();
    }
}
