namespace Velmora.Server.Accounts;

/// <summary>Slows down whoever guesses passwords: after a few wrong ones for an e-mail, known or not, each further try waits twice as long.</summary>
sealed class SignInAttempts(TimeProvider clock)
{
    const int Free = 5;
    static readonly TimeSpan FirstWait = TimeSpan.FromSeconds(15), LongestWait = TimeSpan.FromMinutes(15), Remembered = TimeSpan.FromHours(1);

    readonly Dictionary<string, (int Count, long Last)> _tries = [];

    /// <summary>Counts a try as wrong before it is made, so that many at once gain nothing. False while the e-mail must wait.</summary>
    public bool Begin(string email)
    {
        lock (_tries)
        {
            foreach (var old in _tries.Where(tries => clock.GetElapsedTime(tries.Value.Last) > Remembered))
                _tries.Remove(old.Key);
            var (count, last) = _tries.GetValueOrDefault(email);
            if (count >= Free && clock.GetElapsedTime(last).TotalSeconds < Math.Min(FirstWait.TotalSeconds * Math.Pow(2, count - Free), LongestWait.TotalSeconds))
                return false;
            _tries[email] = (count + 1, clock.GetTimestamp());
            return true;
        }
    }

    public void Succeed(string email)
    {
        lock (_tries)
            _tries.Remove(email);
    }
}
