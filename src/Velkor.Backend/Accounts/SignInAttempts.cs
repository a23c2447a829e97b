namespace Velkor.Backend.Accounts;

/// <summary>
/// Slows down whoever guesses passwords, of one account or of many: all attempts come from this one machine. An attempt counts from its
/// beginning, so that sending many at once gains nothing, and a right password takes back what its account had counted.
/// </summary>
internal sealed class SignInAttempts
{
    const int AllowedForAccount = 10;
    const int Allowed = 100;
    static readonly TimeSpan Period = TimeSpan.FromMinutes(5);

    readonly Lock counting = new();
    readonly Dictionary<string, int> accounts = [];
    DateTimeOffset since;
    int all;

    /// <summary>False when there were too many in this period.</summary>
    public bool TryBegin(string account, DateTimeOffset now)
    {
        lock (counting)
        {
            if ((now - since).Duration() >= Period)
            {
                accounts.Clear();
                (since, all) = (now, 0);
            }
            var count = accounts.GetValueOrDefault(account);
            if (count >= AllowedForAccount || all >= Allowed) return false;
            accounts[account] = count + 1;
            all++;
            return true;
        }
    }

    public void Succeed(string account)
    {
        lock (counting)
        {
            if (accounts.Remove(account, out var count)) all -= count;
        }
    }
}
