/*
 * Plays short scripts of borrowing, returning and writing on a Borrowable, and compares the value
 * that remains.
 */
namespace Velmora.Tests;

public class BorrowableTests
{
    /// <summary>
    /// Returning a under a later loan b changes nothing at once, but b then gives back "own", not
    /// "a". A written c outlasts both loans, because b was borrowed over it.
    /// </summary>
    [Theory]
    [InlineData("borrow a; return a", "own")]
    [InlineData("borrow a; borrow b; return b", "a")]
    [InlineData("borrow a; borrow b; return a", "b")]
    [InlineData("borrow a; borrow b; return a; return b", "own")]
    [InlineData("borrow a; write a; return a", "a")]
    [InlineData("borrow a; write c; borrow b; return a; return b", "c")]
    public void A_loan_gives_back_only_what_nobody_has_written_since(string steps, string expected)
    {
        var value = new Borrowable<string>("own");
        // The word of a step is both the lent value and the key under which its loan is found
        // again.
        Dictionary<string, IDisposable> loans = [];

        foreach (var step in steps.Split("; ").Select(step => step.Split(' ')))
            if (step[0] == "borrow") loans[step[1]] = value.Borrow(step[1]);
            else if (step[0] == "return") loans[step[1]].Dispose();
            else value.Value = step[1];

        Assert.Equal(expected, value.Value);
    }
}
