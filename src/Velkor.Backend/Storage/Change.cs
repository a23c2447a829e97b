namespace Velkor.Backend.Storage;

internal interface IChange
{
    /// <summary>Does what must stay done; false when it threw, and the work is left out.</summary>
    bool Begin(Store store);

    /// <summary>Does the work; false when it threw and must be undone.</summary>
    bool Apply(Store store);

    /// <summary>The commit is done: hands out the result, or what the work threw.</summary>
    void Finish();

    /// <summary>The commit failed, and with it every change in it.</summary>
    void Fail(Exception exception);
}

internal sealed class Change<T>(Action<Store> before, Func<Store, T> work) : IChange
{
    readonly TaskCompletionSource<T> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
    T result = default!;
    Exception? thrown;

    public Task<T> Task => done.Task;

    public bool Begin(Store store) => Try(() => before(store));

    public bool Apply(Store store) => Try(() => result = work(store));

    public void Finish()
    {
        if (thrown is null) done.SetResult(result);
        else done.SetException(thrown);
    }

    public void Fail(Exception exception) => done.SetException(exception);

    bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception exception)
        {
            thrown = exception;
            return false;
        }
    }
}
