using Velmora.Server;
using Velmora.Server.Rewards;
using Velmora.Server.Storage;

namespace Velmora.Tests;

/// <summary>Holds what a killed program has left on the disk against the <see cref="Ledger"/>, and against what its player was told.</summary>
static class Audit
{
    /// <summary>It reads a copy: tidying up after the kill is the next start's work.</summary>
    /// <param name="said">By the <see cref="Victim"/>, in all his lives.</param>
    /// <returns>How many entries of each kind the ledger has.</returns>
    public static async Task<string> Check(string folder, List<string> said)
    {
        var copy = Directory.CreateTempSubdirectory("velmora-").FullName;
        try
        {
            foreach (var file in Directory.GetFiles(Path.Combine(folder, "server"))) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            await using var server = await GameServer.StartAsync(Ledger.HangInto(new(copy)));
            return Check(server, said);
        }
        finally
        {
            Directory.Delete(copy, recursive: true);
        }
    }

    static string Check(GameServer server, List<string> said)
    {
        var club = server.Players.Get(Assert.Single(server.Get<Database>().All("select id from players", row => row.GetString(0))));
        List<Ledger.Entry> entries = [.. server.Get<Ledger>().Entries, .. Ledger.Receipts(club)];
        List<string> prizes = [.. Of(Ledger.Claimed), .. club.Bundles.Select(Ledger.NameOf)];

        Assert.Equal((entries.Sum(entry => entry.Coins), entries.Sum(entry => entry.Cards)), (club.Amount("COINS"), club.Cards.Count));
        // each has its one prize, taken or waiting
        Assert.Equal(Of(Ledger.Bought), Prizes(BundleKind.Shop));
        Assert.Equal(Of(Ledger.Played), Prizes(BundleKind.Match));
        Assert.Equal(Of(Ledger.Swapped), Prizes(BundleKind.Swap));
        Assert.Distinct([.. Of(Ledger.Played), .. Of(Ledger.Swapped)]);
        // what was told as done stays done, and nothing is done that wasn't begun
        Assert.InRange(Of(Ledger.Bought).Count, Times(Victim.Done, Victim.Purchase), Times(Victim.Begins, Victim.Purchase));
        Assert.InRange(Of(Ledger.Swapped).Count, Times(Victim.Done, Victim.Swap), Times(Victim.Begins, Victim.Swap));
        // a match that was broken off is settled at the next start
        var settled = said[..(said.LastIndexOf(Victim.Home) + 1)].Where(words => words.StartsWith(Victim.KickOff)).Select(words => words.Split(' ')[1]);
        Assert.Empty(settled.Except(Of(Ledger.Played)));
        Assert.All(club.Leagues.SelectMany(league => league.Season.Matches), match => Assert.Equal(match.Score != null, Of(Ledger.Played).Contains(match.Id)));
        return string.Join(", ", entries.CountBy(entry => entry.Kind).Select(kind => $"{kind.Value} {kind.Key}"));

        List<string> Of(string kind) => [.. entries.Where(entry => entry.Kind == kind).Select(entry => entry.What).Order()];
        List<string> Prizes(string kind) => [.. prizes.Where(prize => prize.StartsWith(kind + ' ')).Select(prize => prize[(kind.Length + 1)..]).Order()];
        int Times(string what, string deed) => said.Count(words => words == $"{what} {deed}");
    }
}
