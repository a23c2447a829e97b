namespace Velkor.Backend.Accounts;

/// <summary>
/// Slows down whoever guesses passwords, of one account or of many: all attempts come from this one machine. An attempt counts from its
/// beginning, so that sending many at once gains nothing, and a right password takes back what its account had counted.
/// </summary>
internal sealed class SignInAttempts
{
    private const int AllowedForAccount = 10;
    private const int Allowed = 100;
    private static readonly TimeSpan Period = TimeSpan.FromMinutes(5);

    private readonly Lock _counting = new();
    private readonly Dictionary<string, int> _accounts = [];
    private DateTimeOffset _since;
    private int _all;

    /// <summary>False when there were too many in this period.</summary>
    public bool TryBegin(string account, DateTimeOffset now)
    {
        lock (_counting)
        {
            if ((now - _since).Duration() >= Period)
            {
                _accounts.Clear();
                (_since, _all) = (now, 0);
            }
            var count = _accounts.GetValueOrDefault(account);
            if (count >= AllowedForAccount || _all >= Allowed) return false;
            _accounts[account] = count + 1;
            _all++;
            return true;
        }
    }

    public void Succeed(string account)
    {
        lock (_counting)
        {
            if (_accounts.Remove(account, out var count)) _all -= count;
        }
    }
}
