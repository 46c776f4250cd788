/*
 * Sends GraphQL documents to a test server as a guest and compares the JSON that comes back. Each
 * test starts its own server and signs in before it asks. Together they separate two outcomes: an
 * unknown field is dropped while its neighbours are still answered, but a document that can't be
 * carried out gets an error and no data.
 */
namespace Velmora.Tests;

public class GraphQlTests
{
    [Fact]
    public async Task AnswersWhatIsSelectedAndLeavesOutWhatItDoesntKnow()
    {
        await using var server = await TestServer.StartAsync();
        server.Switches.Tutorial = true;
        await server.PlayAsGuest();
        // The document uses $asked without declaring it, and the variables carry a name that it
        // never uses; neither may cause a refusal.
        var answer = await server.Ask("""
            query User { user { mine: userClub { name nothing } clientGameState { gameState } userWallets(userWalletRequestInput: { currencies: [$asked] }) { currency } }
                         init { serverTime } }
            """, new { asked = "TALENT_TOKENS", undeclared = 1 });
        var data = answer["data"]!;
        Assert.Equal(["name"], data["user"]!["mine"]!.AsObject().Select(member => member.Key));
        // An object whose only selected member is left out stays as {} and does not become null.
        Assert.Equal("{}", data["user"]!["clientGameState"]!.ToJsonString());
        Assert.Equal("""[{"currency":"TalentTokens"}]""", data["user"]!["userWallets"]!.ToJsonString());
        Assert.Equal(server.Clock.GetUtcNow(), DateTimeOffset.Parse((string)data["init"]!["serverTime"]!));
    }

    [Fact]
    public async Task AFieldThatIsMentionedTwiceIsAnsweredOnce()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        // Both levels repeat, so the selections must merge: level, then level and id, give one
        // object with level and id.
        var answer = await server.Ask("{ user { userClubProgression { level } } user { userClubProgression { level id } } }");
        Assert.Equal("""{"user":{"userClubProgression":{"level":1,"id":0}}}""", answer["data"]!.ToJsonString());
    }

    [Fact]
    public async Task AnUnknownExperimentLeavesTheOthersOn()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        var answer = await server.Ask("{ experiments { tomorrowsExperiment { enabled } cardTrainingExperiment { cardTrainingEnabled } } }");
        Assert.Equal("""{"experiments":{"cardTrainingExperiment":{"cardTrainingEnabled":true}}}""", answer["data"]!.ToJsonString());
    }

    /// <summary>
    /// Among the cases are a document cut off after its second brace, a missing footballerId and an
    /// id the guest doesn't hold.
    /// </summary>
    [Theory]
    [InlineData("query Loans { loans { getActiveLoans { id } } }")]
    [InlineData("mutation Debug { debug { resetFtueStatus { status } } }")]
    [InlineData("query { user {")]
    [InlineData("query Footballers { footballers { getFootballer { id } } }")]
    [InlineData("query Footballers { footballers { getFootballer(footballerId: \"somebody else's\") { id } } }")]
    public async Task RefusesWithOneErrorAndNoData(string document)
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        var answer = await server.Ask(document);
        Assert.Single(answer["errors"]!.AsArray());
        // The indexer gives null for an absent member and for a JSON null, so either passes.
        Assert.Null(answer["data"]);
    }

    [Fact]
    public async Task OneRequestCantKeepTheServerBusy()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        // The aliases a0 to a5999 all differ, so merging repeated fields can't shrink the work.
        var cards = Enumerable.Range(0, 6000).Select(i => $"a{i}: userFootballers {{ id }}");
        Assert.NotNull(TestServer.Refusal(await server.Ask($"query Footballers {{ footballers {{ {string.Join(' ', cards)} }} }}")));
    }
}
