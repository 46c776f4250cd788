/*
 * Checks the client's requests against a real game server started in a temporary folder. The test
 * first signs in two guests and sends enough requests to get real ids for orders, gifts, swaps,
 * events and a match. CreateRequests then builds one list of all request types, and Ask posts each
 * and compares the answer with the fields its document selects. Faults are gathered in one list
 * and reported together at the end. The requests share one player and run one after another, so
 * the order in the lists is part of the test.
 */
using GraphQLParser;
using GraphQLParser.AST;
using Newtonsoft.Json.Linq;
using Velmora.Server;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>Sends each request that the client knows, and each document of the protocol, to the real server, and looks for every member that it selects.</summary>
public class RequestTableTests
{
    /// <summary>Members that are rightly absent when there is nothing to tell.</summary>
    static readonly HashSet<string> Optional =
    [
        "completedOn", "suspension", "injury", "collectionSetId", "setId", "chosenSkill", "ftueStaminaTutorialCompletedAt", "ftueCardSkillsTutorialCompletedAt",
        "startTime", "endTime", "upgradeRequirements", "dueloXPlayerEvent", "footballerId", "otherClub", "expiryTime",
        "initialUnlockRequirement", "minimumClubLevel", "previousSeasonPoints", "partner", "seasonStatBoost", "event", "next", "minutesToNextReward", "endedSeason"
    ];

    /// <summary>Where the protocol selects these and our client doesn't, nobody reads them, and our world has nothing to put there.</summary>
    static readonly HashSet<string> Unread =
    [
        "imageAssetSource", "dominantFoot", "tier", "userCollectionSetId", "xpBoostPercent", "previous", "activeDate", "isActive", "bonusCoinsPercent",
        "totalCoinAmount", "weeklyTheme", "owner", "user", "userId", "next", "leagueId",
    ];

    /// <summary>What a new guest can't do yet: the server knows these requests, and says no.</summary>
    static readonly HashSet<Type> Refused =
    [
        typeof(PollBrowserVisitRequest), typeof(GetProviderProfileRequest), typeof(GetServerAuthCodeRequest), typeof(GetAccountAccessTokenRequest),
        typeof(GetGamesPlatformAccessTokenRequest), typeof(GetSocialNetworkAccessTokenRequest), typeof(GetDeviceMakerAccessTokenRequest), typeof(GetDeviceMakerGamesAccessTokenRequest),
        typeof(GetAuthUserTokenQuery), typeof(UpgradeLeagueTierQuery), typeof(ChoosePlayerTacticQuery), typeof(GetFreeKickInterruptionRewardQuery),
        typeof(UpdateVersusEventDueloXTeamsChosenQuery),
    ];

    /// <summary>For developers only: the players' server must say that it doesn't know them.</summary>
    static readonly HashSet<Type> Unserved =
    [
        typeof(StartNewLeaderboardEventCheatQuery), typeof(ResetFtueStatusQuery),
        typeof(SetLeagueRewardTrackAmountCheatQuery),
        typeof(SetClubProgressionTrackAmountCheatQuery), typeof(RewindDailyRewardsClaimCheatQuery),
    ];

    /// <summary>By the field that they begin with.</summary>
    static readonly ILookup<string, string> Protocol =
        File.ReadLines(Path.Combine(AppContext.BaseDirectory, "ProtocolDocuments.graphql")).Where(line => !line.StartsWith('#')).ToLookup(FirstField);

    /// <summary>What changes something, by the server's own word.</summary>
    static readonly HashSet<string> Mutations =
    [
        .. typeof(GameServer).Assembly.GetTypes().SelectMany(type => type.GetMethods()).SelectMany(method => method.GetCustomAttributes(inherit: false))
            .OfType<Velmora.Server.GraphQl.MutationAttribute>().Select(mutation => mutation.Name),
    ];

    /// <param name="wording">None for the client's own documents; else which of the protocol's for the same field goes in their place.</param>
    [Theory, InlineData(null), InlineData(0), InlineData(1)]
    public async Task The_server_answers_every_request_with_all_that_it_selects(int? wording)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        List<string> missing = [];
        // Members count as unread only with the protocol's documents. What the client selects
        // itself must be answered.
        bool IsUnread(string member) => wording != null && Unread.Contains(member);
        await using var server = await GameServer.StartAsync(new GameServerOptions(folder.FullName)
        {
            // also those within fragments
            UnknownMember = member => missing.AddRange(IsUnread(member.Split(' ')[0]) ? [] : [$"No answer has {member}"]),
        });
        // Set before the first guest signs in, so that both guests begin with the tutorial
        // switched off.
        server.Switches.Tutorial = false;
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new(server.Address)));
        using var client = HttpService.CreateClient();
        var errors = new ErrorList();
        // Used for the preparations, and for the token that Ask borrows. The requests under test
        // are posted directly, so that their raw answers can be examined.
        var queries = new QueryManager(
            new HttpService(client, endpoints, TimeProvider.System), VersionInfo.OfThisProgram, errors,
            new PreferenceStore(Path.Combine(folder.FullName, "preferences.json")), TimeProvider.System, new Bus());
        // Signs in the friend, who only sends the invitation and the gift. The later SignIn
        // replaces the token, and from then on everything is done by the player. With the calls in
        // another order the player would redeem his own gift.
        await SignIn(queries);
        var friendly = await CreateFriendRequests(queries, server);
        var guest = await SignIn(queries);
        // Gives five cards enough experience to be upgraded. CreateRequests looks for such a card
        // and would throw without one, so the player's data is fetched again after this change.
        await server.Players.Change((await queries.Send(new GetAllUserDataQuery())).Data!.User.UserDetails.CoreId, stored => stored.Cards[..5].ForEach(card => card.Xp = 450));
        var player = (await queries.Send(new GetAllUserDataQuery())).Data!;
        var match = (await queries.Send(new CreateInstantMatchQuery(player.Squads.UserSquads[0].Id))).Data!;
        var league = (await queries.Send(new GetUnlockedUserLeaguesQuery())).Data![0];
        // Both halves get a goal, a yellow card and a red card, so that the match answers have
        // something to put in those members.
        server.Switches.Match.FirstHalf = server.Switches.Match.SecondHalf = [new(MomentKind.Goal), new(MomentKind.YellowCard), new(MomentKind.RedCard)];

        // Pays for everything that the preparations and the requests buy. It has to come before
        // the shop, scout and swap requests are made, because some of them already spend.
        await server.Players.Change(player.User.UserDetails.CoreId, stored => (stored.Wallet["COINS"], stored.Wallet["GEMS"]) = (50_000, 1_000));
        object[] shopping = [.. await CreateShopRequests(queries, player), .. await CreateScoutRequests(queries), .. await CreateSwapRequests(queries, server, player)];
        // A reward that is still open, for the claim below. The index throws when there is none.
        var waiting = (await queries.Send(new GetPendingRewardsQuery())).Data![0];
        shopping = [.. shopping, .. await CreateBoardRequests(server, queries, player), .. friendly, new ClaimRewardQuery(waiting.Id)];

        // ToList builds the requests once; the same objects are then listed by field and sent.
        var requests = CreateRequests(player, guest, match, league, shopping).ToList();
        // The fields that the client asks for itself. Requests without a "query" in their body
        // give null here, and OfType leaves them out.
        var asked = requests.Select(request => JObject.Parse((string)((dynamic)request).GetBody()).Value<string>("query")).OfType<string>().Select(FirstField).ToList();
        // Protocol documents for fields that the client never asks for are sent as they are, with
        // no values, so that they are covered too.
        if (wording != null) requests.AddRange(Protocol.Where(field => !asked.Contains(field.Key)).Select(field => new PlainQuery(field.First())));
        // The theory runs with wordings 0 and 1, so a third document for a field would never be
        // sent. This makes it fail instead.
        Assert.All(Protocol, field => Assert.InRange(field.Count(), 1, 2));
        foreach (var request in requests)
            missing.AddRange((await Ask(request)).Select(fault => $"{request.GetType().Name}: {fault}"));

        Assert.True(missing.Count == 0, string.Join('\n', missing));
        folder.Delete(recursive: true);

        // Sends one request and returns its faults, none if all is well. Dynamic, because the
        // requests share no type that is known here without its result type.
        async Task<IEnumerable<string>> Ask(dynamic request)
        {
            var body = JObject.Parse((string)request.GetBody());
            var own = body.Value<string>("query");
            // The client marks each request as a change or not, and this must agree with the
            // server's mutations. Requests without a document have no such word, and a PlainQuery
            // is made here and not by the client.
            if (own != null && request is not PlainQuery && request.IsChange != Mutations.Contains(FirstField(own))) return ["it doesn't say rightly whether it changes something"];
            // Picks the wording: with two documents for a field, 0 takes the first and 1 the
            // second. With only one, both take that one, and with none the client's own document
            // stays.
            var document = own != null && wording is { } place && Protocol[FirstField(own)].Take(place + 1).LastOrDefault() is { } other ? other : own;
            // Only the document is replaced. The values in the body stay, so the protocol's
            // wording has to accept the same ones.
            if (document != own) body["query"] = document;
            using var message = new HttpRequestMessage(HttpMethod.Post, (string)request.GetUrl(endpoints.Current)) { Content = new StringContent(body.ToString(), null, "application/json") };
            message.Headers.Add("Authorization", "Bearer " + queries.AuthToken);
            using var response = await client.SendAsync(message);
            var text = await response.Content.ReadAsStringAsync();
            var answer = JObject.Parse(text);
            // Comes before the general look at errors, since for these requests an unknown
            // operation is the right answer and anything else a fault.
            if (Unserved.Contains(request.GetType())) return text.Contains("unknown_operation") ? [] : ["the server knows it now"];
            // A refusal is right only for the listed types, and only if the server knows the
            // request. An unknown operation is a fault even for them.
            if (answer["errors"]?.ToString(Newtonsoft.Json.Formatting.None) is { } refusal)
                return Refused.Contains(request.GetType()) && !refusal.Contains("unknown_operation") ? [] : [refusal];
            // Tried only with the client's own document, as its result path belongs to that one.
            // It finds answers that have all members but not where the client looks.
            if (document == own && Read(request, text) == null) return ["its result is not where it should be"];
            // Requests without a document select nothing, so having come this far is enough for
            // them. For the others the last name of a path decides whether it may be missing.
            return document == null ? [] : FindMissing(Selected(document), answer["data"]!).Where(path => !IsUnread(path.Split('.')[^1])).Select(path => $"{path} is missing");
        }
    }

    /// <summary>
    /// Carries a bare protocol document through the same way as the client's requests. Its own type
    /// also lets Ask tell it from them.
    /// </summary>
    sealed class PlainQuery(string document) : BackendQuery<object>("", document);

    /// <summary>
    /// Expects the operation to stand first in the document; a fragment in that place would fail
    /// the cast.
    /// </summary>
    static GraphQLSelectionSet Selected(string document) => ((GraphQLOperationDefinition)Parser.Parse(document).Definitions[0]).SelectionSet;

    /// <summary>
    /// Names a document by its outer field and the first one within: "query { shop { base { id } }
    /// }" gives "shop.base". The same form is needed in the mutation names of the server, as the
    /// two are compared. A document without an inner field throws.
    /// </summary>
    static string FirstField(string document) =>
        Selected(document).Selections[0] is GraphQLField { SelectionSet.Selections: [GraphQLField field, ..] } group ? $"{group.Name}.{field.Name}" : throw new FormatException(document);

    /// <summary>
    /// Two steps: a new guest gets platform tokens, and the access token is exchanged for the one
    /// that signs later requests. It changes who is signed in on queries, and returns the guest's
    /// tokens for the requests that refresh or exchange them.
    /// </summary>
    static async Task<AccountTokens> SignIn(QueryManager queries)
    {
        var guest = (await queries.Send(new GetAuthUserTokenForGuestQuery())).Data!;
        queries.AuthToken = (await queries.Send(new GetAuthUserTokenFromPlatformTokenQuery(guest.Access, "en", null))).Data!.AuthUserToken;
        return guest;
    }

    /// <summary>Who is signed in sends an invitation and a gift. The requests are for the one who takes them.</summary>
    static async Task<object[]> CreateFriendRequests(QueryManager queries, GameServer server)
    {
        var friend = (await queries.Send(new GetUserDetailQuery())).Data!.CoreId;
        // A new guest couldn't be sure to afford the gift that is sent two lines below.
        await server.Players.Change(friend, stored => stored.Wallet["COINS"] = 50_000);
        var card = (await queries.Send(new GetTalentScoutRecommendationQuery())).Data!.CardDrop.First(card => !card.IsTopDrop);
        var gift = (await queries.Send(new GiftTalentScoutRecommendationQuery(card.ID, CurrencyType.COINS))).Data!;
        // The gift and the invitation are really sent here, but taking them is left to the test,
        // when the player is signed in.
        return [new RedeemTalentScoutGiftQuery(gift), new AcceptInvitationQuery((await queries.Send(new CreateUserInvitationQuery())).Data!), new LikeUserQuery(friend)];
    }

    /// <summary>
    /// Called with a dynamic request, so T is found at run time from its base type. Null means that
    /// nothing was found at the result path.
    /// </summary>
    static object? Read<T>(BackendRequest<T> request, string text) => BackendJson.ReadAnswer<T>(text, request.ResultPath).Data;

    /// <summary>One of each; those that need values get them from the player.</summary>
    /// <param name="match">A ticket, whose match has the same id.</param>
    static IEnumerable<object> CreateRequests(GetAllUserDataResponse player, AccountTokens guest, string match, UnlockedLeagueData league, object[] shopping)
    {
        var squad = player.Squads.UserSquads[0];
        var footballer = player.Footballers.UserFootballers[0];
        // One of the five cards whose experience was raised beforehand. It serves both the price
        // request and the upgrade.
        var ready = player.Footballers.UserFootballers.First(footballer => footballer.CardData.IsReadyToUpgrade()).CardData;
        // Sent from top to bottom, so what builds on an earlier step stands below it: the first
        // half comes before the second and the progress after the match, and only then is a new
        // match asked for. A request type with constructor arguments needs an entry here.
        object[] withValues =
        [
            new GetPlatformAccessTokenRefreshedQuery(guest.Refresh!),
            new GetAuthUserTokenFromPlatformTokenQuery(guest.Access, "en", null),
            new GetAuthUserTokenQuery("nobody@game.test", "password"),
            new PollBrowserVisitRequest("unknown"), new EndBrowserVisitRequest("unknown"), new GetProviderProfileRequest("forged"), new GetServerAuthCodeRequest("forged"),
            new GetAccountAccessTokenRequest(new(null, null, "forged", null, null)), new GetGamesPlatformAccessTokenRequest("forged"), new GetSocialNetworkAccessTokenRequest(new { }),
            new GetDeviceMakerAccessTokenRequest("forged", "", "", null), new GetDeviceMakerGamesAccessTokenRequest("", "", "", "", "", "", ""),
            .. shopping,
            new GetVariantQuery("matchDuration"),
            new GetFtueInitDataQuery("en"), new SetFtueMatchCompletedQuery("trial-1"), new AwardCurrencyForFtueQuery("STAMINA_REFILL"), new SetFtueCompleteQuery(isRepeated: false),
            new GetUserWalletQuery(CurrencyType.None, includeToken: true), new GetAllWalletsQuery(),
            new UpdateClientGameStateQuery("{}"),
            new SetUsernameQuery("Somebody"),
            new SetClubInfoQuery("Some Club"),
            new GetUserProfileQuery(player.User.UserDetails.CoreId),
            new GetUserProfileBatchQuery(0),
            new SetUserProfileCardsQuery([footballer.CardData.UserCardId]),
            new SetUserLanguageQuery("en_US"),
            new GetAccountDeletionUrlQuery(),
            new RedeemCodeQuery("FIRSTWHISTLE"),
            new GetVersusEventDueloXPlayerActiveEventQuery("versus-0"),
            new GetVersusEventDueloXTeamsQuery("versus-0"),
            new UpdateVersusEventDueloXTeamsChosenQuery("versus-0-0"),
            new GetUserRewardTracksQuery(RewardTrackType.LEAGUE_REWARDS),
            new GetSingleUserLeagueProgressionQuery(league.UserLeagueId),
            new GetUserLeagueRequirementProgressionQuery(league.UserLeagueId),
            new ChoosePlayerTacticQuery(league.LeagueId, 3, "keep-shape"),
            new GetFreeKickInterruptionSlotsQuery(league.LeagueId),
            new GetFreeKickInterruptionRewardQuery(league.LeagueId),
            new GetLeagueOpponentSquadQuery("0-1"),
            new GetLeagueOpponentNameQuery("0-1"),
            new RestartLeagueTierQuery(league.LeagueId),
            new AcknowledgeSeasonQuery(league.LeagueId),
            new UpgradeLeagueTierQuery(league.LeagueId),
            new SetLeagueRewardTrackAmountCheatQuery(0, 121),
            new SetClubProgressionTrackAmountCheatQuery(0),
            new GetDailyRewardsQuery(), new RewindDailyRewardsClaimCheatQuery(24),
            new PlaceCardToCollectionSetQuery(308, footballer.CardData.UserCardId),
            new GetFootballerQuery(footballer.FootballerId),
            new GetFootballerStaminaPriceQuery(footballer.FootballerId),
            new HealInjuryQuery("GEMS", footballer.FootballerId),
            new GetFastUpgradePriceQuery(ready.UserCardId),
            new UpgradeCardQuery(ready.UserCardId, ready.SkillStats.Skills![ready.Level].SkillAvailables[0].Id),
            new GetDiscountedUpgradeCardQuery(squad.Id),
            new GetCardByPlayerIdQuery(int.Parse(footballer.CardData.Player.Id), footballer.CardData.Edition),
            new GetSquadQuery(includeLeagueSquads: true),
            new GetSquadByIdQuery(squad.Id),
            new GetFootballersQuery(squad.Id),
            new SquadPreviewQuery(squad.Id, squad.Roster, isLeague: false),
            new UpdateUserSquadQuery(squad.Id, squad.Name, squad.Roster),
            new RefillStaminaQuery(squad.Id, "GEMS", []),
            new GetActivatingFootballersForTraitsQuery([1]),
            new PollInstantMatchQuery(match),
            new GetFirstHalfTimeQuery(match),
            new GetSecondHalfTimeQuery(match, squad.Id, MatchUtil.ConvertSubstitutions([new(footballer.FootballerId, player.Footballers.UserFootballers[^1].FootballerId, SlotIndex: 0)])),
            new GetPostMatchXpProgressionQuery(match, isLeague: false),
            new CreateInstantMatchQuery(squad.Id),
        ];
        // Found by reflection in the client's assembly, so a new request type joins the test by
        // itself. PlainQuery lives in the test assembly and is not among them.
        var kinds = typeof(QueryManager).Assembly.GetTypes().Where(type => !type.IsAbstract && IsRequest(type)).ToList();
        // A type that can't be made without arguments must have an entry above. Otherwise the test
        // fails with its name, and doesn't pass it over in silence.
        foreach (var kind in kinds.Where(kind => kind.GetConstructor([]) == null))
            Assert.True(withValues.Any(request => request.GetType() == kind), $"This test has no values for {kind.Name} yet.");
        // The types with an empty constructor follow after the listed ones, one object of each.
        return [.. withValues, .. kinds.Where(kind => kind.GetConstructor([]) != null).Select(kind => Activator.CreateInstance(kind)!)];
    }

    /// <summary>The player and another one take part in the running event.</summary>
    static async Task<object[]> CreateBoardRequests(GameServer server, QueryManager queries, GetAllUserDataResponse player)
    {
        var running = (await queries.Send(new FetchActiveLeaderboardEventQuery())).Data!.Event!;
        // Done on the server, because the partner has to be a second player with a score of his
        // own. A newcomer is welcomed, both count once towards the event, and the newcomer's entry
        // then holds the code with which the player can join him.
        var code = await server.Get<Velmora.Server.Changes.Transactions>().Run(transaction =>
        {
            var host = server.Get<Velmora.Server.Players.Newcomers>().Welcome(transaction, "en");
            foreach (var entrant in new[] { host, transaction.Player(player.User.UserDetails.CoreId) })
                server.Get<Velmora.Server.Boards.PartnerEvents>().Count(entrant, $"{running.ActivityType}", transaction.Now);
            return server.Get<Velmora.Server.Boards.ScoreStore>().Find(running.Id, host.Id)!.Code!;
        });
        // The code is looked up before the partnership is accepted with it, and the request for
        // developers comes last.
        return
        [
            new FetchLeaderboardQuery(ELeaderboardType.WEEKLY_LEAGUE_POINTS), new FetchSpecificLeaderboardEventQuery(running.Id), new FetchLastLeaderboardEventQuery(DateTime.UtcNow),
            new FetchPlayerFromInviteCodeQuery(code, running.Id), new AcceptPartnershipQuery(code, running.Id), new StartNewLeaderboardEventCheatQuery(running.ActivityType),
        ];
    }

    static async Task<object[]> CreateShopRequests(QueryManager queries, GetAllUserDataResponse player)
    {
        var shop = (await queries.Send(new GetShopBaseQuery())).Data!;
        var wanted = new PostShopPaymentOrderQuery(new("COINS", PackIds: ["bronze_five"]));
        var order = (await queries.Send(wanted)).Data!;
        // The order is completed here already, so that its details can name a pack to redeem. The
        // test completes the same order again, and that must be answered in full too.
        await queries.Send(new PostShopOrderCompleteQuery(order));
        var pack = (await queries.Send(new GetShopPaymentOrderDetailQuery(order))).Data![0];
        // The first entry is sent anew and opens an order of its own. The card that is sold is the
        // last but one, which leaves the first and last footballers for CreateRequests.
        return
        [
            wanted, new PostShopOrderCompleteQuery(order), new GetShopPaymentOrderDetailQuery(order), new GetRedeemCardPackQuery(pack),
            new GetPackFromNameQuery("weekly_five"), new GetPackPreviewQuery("bronze_five"), new GetSpecialOfferPreviewQuery(shop.SpecialOffers![^1].ID),
            new PostShopPurchaseDailyCardQuery(shop.DailyDealsContent!.DealsList![0].ID, "COINS"), new PostShopLeaguePackPurchaseQuery("league_england", 0),
            new GetShopPlayerSellCardQuery(null), new PostShopSellCardQuery(player.Footballers.UserFootballers[^2].CardData.UserCardId),
            new PostVideoWatchedRequest("Shop_placement_1"),
        ];
    }

    static async Task<object[]> CreateScoutRequests(QueryManager queries)
    {
        // The top drop is left out. The requests below use the first, second and last of the
        // others, so at least two are needed.
        var cards = (await queries.Send(new GetTalentScoutRecommendationQuery())).Data!.CardDrop.FindAll(card => !card.IsTopDrop);
        // The refresh comes last, because the ids above it belong to the present recommendations.
        return
        [
            new RejectTalentScoutRecommendationQuery(cards[0].ID), new PurchaseTalentScoutRecommendationQuery(cards[0].ID, CurrencyType.COINS),
            new GiftTalentScoutRecommendationQuery(cards[1].ID, CurrencyType.COINS), new GetUserSentGiftsQuery(GiftStatusFilter.ANY),
            new UnlockTalentScoutRecommendationSlotQuery(cards[^1].ID, CurrencyType.GEMS), new RefreshTalentScoutRecommendationQuery(CurrencyType.GEMS),
        ];
    }

    /// <summary>A swap that takes any cards, filled.</summary>
    static async Task<object[]> CreateSwapRequests(QueryManager queries, GameServer server, GetAllUserDataResponse player)
    {
        // Without requirements any card will do, so copies of a single one can fill the swap.
        var swap = (await queries.Send(new GetScheduleSwapsQuery())).Data!.Swaps.First(offer => offer.Requirements.Count == 0);
        // As many new ids as the swap has places: for three cards spare-0, spare-1 and spare-2.
        List<string> cards = [.. Enumerable.Range(0, swap.NumberOfCards).Select(i => $"spare-{i}")];
        // Each copy differs from the player's first card only in its id. ToList makes them all
        // before the list they are copied from grows.
        await server.Players.Change(player.User.UserDetails.CoreId, stored => stored.Cards.AddRange(cards.Select(id => stored.Cards[0] with { Id = id }).ToList()));
        var attempt = "";
        // The answer to each card names the running attempt, which the later requests need.
        foreach (var card in cards) attempt = (await queries.Send(new AddCardToSwapQuery(swap.Id, card))).Data!.Id;
        // One card is taken out and put back, so the swap is full again when it is completed.
        return [new GetActiveSwapsQuery(isQuiet: false), new RemoveCardFromSwapQuery(attempt, cards[0]), new AddCardToSwapQuery(swap.Id, cards[0]), new CompleteActiveSwapQuery(attempt)];
    }

    /// <summary>
    /// Climbs the base types until it meets BackendRequest of anything. Above object there is no
    /// base type, and the null ends the search with no.
    /// </summary>
    static bool IsRequest(Type? type) =>
        type != null && (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(BackendRequest<>) || IsRequest(type.BaseType));

    /// <summary>
    /// Walks the selection and the answer side by side and returns the path of each selected field
    /// that isn't there, such as ".shop.base.id". The leading dot comes from the empty path at the
    /// start.
    /// </summary>
    static IEnumerable<string> FindMissing(GraphQLSelectionSet? selected, JToken answer, string path = "")
    {
        // Each item of a list is held against the same selection, and a member missing from
        // several is told once. An empty list has nothing to miss.
        if (answer is JArray list) return list.SelectMany(item => FindMissing(selected, item, path)).Distinct();
        // A field without a selection of its own ends the walk. Fragments are passed over here;
        // their members are reported by the server through UnknownMember.
        return (selected?.Selections ?? []).OfType<GraphQLField>().SelectMany(field =>
        {
            var name = field.Name.StringValue;
            // A member that is present but null counts as found. If it has a selection, though,
            // the walk goes on into the null and reports each field below it that isn't optional.
            return (answer as JObject)?[name] is { } value ? FindMissing(field.SelectionSet, value, $"{path}.{name}")
                : Optional.Contains(name) ? []
                : [$"{path}.{name}"];
        });
    }
}
