/*
 * Shapes owned cards, footballers without an owner and album sets into the objects that clients
 * receive. For owned cards, the public methods look up the owner's open sets once and pass each
 * card's share to the private builders, which add the footballer's data from World and the numbers
 * from CardRules. Footballer wraps the answer of Card and adds stamina and injury. Headshot,
 * Person and Position are shared by the answers for owned and unowned cards.
 */
using Velmora.Server.Album;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;

namespace Velmora.Server.Cards;

/// <summary>Cards as clients get them.</summary>
sealed class CardAnswers(World world, CardRules rules, Stamina stamina, AlbumBoard album, GameServerOptions options)
{
    /// <summary>
    /// Single enumerates the lazy list at once, so the answer is built before this returns.
    /// </summary>
    public object Footballer(Player owner, OwnedCard card) => Footballers(owner, [card]).Single();

    public object Card(Player owner, OwnedCard card) => Cards(owner, [card]).Single();

    public IEnumerable<object> Footballers(Player owner, IEnumerable<OwnedCard> cards)
    {
        // Asked once for the whole list; the function it returns is then called for each card's
        // footballer.
        var openSets = album.OpenSets(owner.Cards);
        // Select is lazy: each answer is built when the result is enumerated, and again at each
        // further enumeration, so later changes to a card show up in it.
        return cards.Select(card => Footballer(card, openSets(card.Footballer)));
    }

    public IEnumerable<object> Cards(Player owner, IEnumerable<OwnedCard> cards)
    {
        var openSets = album.OpenSets(owner.Cards);
        return cards.Select(card => Card(card, openSets(card.Footballer)));
    }

    object Footballer(OwnedCard card, int[] openSets)
    {
        // One reading of the clock serves stamina and injury, so both describe the same moment.
        var now = options.Clock.GetUtcNow();
        var left = stamina.Of(card, now);
        // An injury is reported only while its end lies ahead: one that lasts until 12:00 is gone
        // at 12:00 sharp, even if the card still holds it. The lists of cards and suspensions are
        // always empty.
        return new
        {
            id = card.Id,
            stamina = left,
            staminaUiColor = stamina.Band(left).Color,
            staminaRefillPrices = stamina.CardPrices,
            statuses = new
            {
                cards = Array.Empty<object>(),
                suspension = (object?)null,
                injury = card.Injury is { } injury && injury.Until > now
                    ? new { eventTime = injury.From, expiration = injury.Until, refillPrices = stamina.HealPrices }
                    : null,
            },
            cardData = Card(card, openSets),
        };
    }

    /// <summary>
    /// Two copies of one footballer differ in userCardId but share the serialNumber, which is the
    /// footballer's id. The proRataStats are those of this very card, whereas the overload for a
    /// bare footballer gives his plain numbers there and puts a card's numbers, if any, in the
    /// boosted fields.
    /// </summary>
    object Card(OwnedCard card, int[] openSets)
    {
        var footballer = world.Footballer(card.Footballer);
        return new
        {
            userCardId = card.Id,
            cardName = footballer.Name,
            description = footballer.Club.Name,
            imageHash = Gallery.Face(footballer),
            edition = world.Editions[footballer.Edition].Wire,
            template = footballer.Edition,
            rarity = footballer.Rarity,
            overallRating = rules.Stats(card).OverallRating,
            serialNumber = footballer.Id.ToString(),
            primaryPitchArea = footballer.Area,
            secondaryPitchAreas = footballer.Others,
            applicableCollectionSetIds = openSets,
            collectionSetId = card.Set,
            headshotSource = Headshot(footballer),
            proRataStats = rules.Stats(card),
            boostStats = rules.Boosts(card),
            player = Person(footballer),
            skills = Skills(card),
        };
    }

    /// <summary>A card that nobody owns yet, or one that the shop would buy.</summary>
    /// <param name="boosted">The numbers of an owned card at its level.</param>
    public object Card(Footballer footballer, CardStats? boosted = null) => new
    {
        id = footballer.Id.ToString(),
        playerId = footballer.Id.ToString(),
        name = footballer.Name,
        firstName = footballer.First,
        lastName = footballer.Last,
        edition = world.Editions[footballer.Edition].Wire,
        season = world.Economy.Year.ToString(),
        rarity = footballer.Rarity,
        league = world.Leagues.First(league => league.Id == footballer.Club.League).Title,
        leagueCountry = footballer.Club.Country,
        countryCode = footballer.Country,
        position = Position(footballer),
        primaryPitchArea = footballer.Area,
        template = footballer.Edition,
        price = world.Shop.Sell[footballer.Rarity],
        proRataStats = CardRules.Plain(footballer),
        boosted_rating = boosted?.OverallRating,
        boosted_attack = boosted?.Attack,
        boosted_defense = boosted?.Defense,
        boosted_pressing = boosted?.Pressing,
        boosted_possession = boosted?.Possession,
        headshotSource = Headshot(footballer),
        player = Person(footballer),
    };

    /// <summary>The sets of the player's album that wait for these footballers.</summary>
    public object Sets(Player player, IEnumerable<int> footballers)
    {
        var openSets = album.OpenSets(player.Cards);
        // Repeated footballers are dropped first, so each key appears once.
        return new { cardTypes = footballers.Distinct().Select(id => new { key = $"{id}", values = openSets(id) }), userCards = Array.Empty<object>() };
    }

    /// <summary>
    /// The birthday is worked out from the current time of the game's clock and sent as midnight
    /// UTC. Any gender other than "F" is sent as MALE.
    /// </summary>
    object Person(Footballer footballer) => new
    {
        id = footballer.Id.ToString(),
        position = Position(footballer),
        firstName = footballer.First,
        lastName = footballer.Last,
        birthDate = new DateTimeOffset(world.Birthday(footballer, options.Clock.GetUtcNow()), default, default),
        country = world.Countries[footballer.Country],
        countryCode = footballer.Country,
        leagueCountry = footballer.Club.Country,
        gender = footballer.Gender == "F" ? "FEMALE" : "MALE",
    };

    public static object Headshot(Footballer footballer) => new { baseUrl = new ServedPath(Gallery.Faces), hash = Gallery.Face(footballer) };

    /// <summary>
    /// Any lane but the three named ones becomes FORWARD.
    /// </summary>
    static string Position(Footballer footballer) => footballer.Lane switch { "GKP" => "GOALKEEPER", "DEF" => "DEFENDER", "MID" => "MIDFIELDER", _ => "FORWARD" };

    /// <summary>
    /// Won skills start at level 2, hence the index level - 2: level 2 shows the first, level 3 the
    /// second. Level 1 asks for index -1, for which ElementAtOrDefault gives null instead of
    /// throwing, as it does for levels not yet won. Whether a card is upgradeable depends on level
    /// and experience alone; the price in coins is listed but not compared with what the owner has.
    /// </summary>
    object Skills(OwnedCard card) => new
    {
        level = card.Level,
        xp = card.Xp,
        maxXp = rules.MaxXp,
        isCardUpgradeable = card.Level < CardRules.LastLevel && rules.MissingXp(card) == 0,
        upgradeRequirements = new { xp = rules.Next(card).Xp, coins = rules.Coins(card), gems = rules.GemsForXp(card) },
        skills = Enumerable.Range(1, CardRules.LastLevel).Select(level => new
        {
            level,
            active = level <= card.Level,
            availableSkills = rules.Offered(card, level).Select(skill => Skill(skill, level)),
            chosenSkill = rules.Won(card).ElementAtOrDefault(level - 2) is { } won ? Skill(won, level) : null,
        }),
    };

    /// <summary>
    /// The tier is the level the caller asks about, not a property of the skill. Clients get the
    /// name itself and also text keys made from the id, the second with "_Description" added.
    /// </summary>
    static object Skill(Skill skill, int level) => new
    {
        id = skill.Id,
        name = skill.Name,
        tier = level,
        locaKeyName = skill.Id,
        locaKeyDescription = $"{skill.Id}_Description",
        effects = new[] { new { target = skill.Target, value = skill.Value, isPercentage = skill.Percent, mechanic = skill.Gives } },
    };
}
