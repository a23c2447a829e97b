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
    private readonly TaskCompletionSource<T> _done = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private T _result = default!;
    private Exception? _thrown;

    public Task<T> Task => _done.Task;

    public bool Begin(Store store) => Try(() => before(store));

    public bool Apply(Store store) => Try(() => _result = work(store));

    public void Finish()
    {
        if (_thrown is null) _done.SetResult(_result);
        else _done.SetException(_thrown);
    }

    public void Fail(Exception exception) => _done.SetException(exception);

    private bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception exception)
        {
            _thrown = exception;
            return false;
        }
    }
}
