/*
 * Tests the game's world data for ties that have to hold across its tables, and reports each
 * breach as a sentence; an empty result means that the data holds together. Run joins one method
 * per subject, from names and leagues to packs, album and rewards, and the methods share no state.
 * Where a footballer's age matters, rules pass a day to Meets, Sold or Drawn, since he may fit at
 * the start of the year and not at its end. Small helpers at the bottom judge order and
 * repetition.
 */
using Velmora.Server.Content;
using Velmora.Server.Drills;

namespace Velmora.WorldTool;

/// <summary>The ties between the files. Each rule yields a sentence for every fault.</summary>
public static class Check
{
    /// <summary>
    /// The reward kinds that Money accepts; a new kind must be added here before the data may use
    /// it.
    /// </summary>
    static readonly string[] Kinds =
        ["COINS", "GEMS", "CARD_PACK", "CLUB_SUPPORTERS", "TALENT_TOKENS", "STAMINA_REFILL_BOOSTER", "INJURY_HEAL_BOOSTER", "LEAGUE_UNLOCK", "LEAGUE_TIER_UNLOCK", "LEAGUE_STAT_BOOSTS"];

    /// <summary>
    /// The spreads run each rule to its end before anything is returned, so an exception in one
    /// rule takes the sentences of all the others with it.
    /// </summary>
    public static IEnumerable<string> Run(World w) =>
        [.. People(w), .. Ladder(w), .. Squads(w), .. Shop(w), .. Bonuses(w), .. Board(w), .. Events(w), .. SwapCheck.Run(w, w.Swaps), .. Money(w)];

    static IEnumerable<string> People(World w)
    {
        // Clubs, footballers and leagues share one pool of names, so a club can't be called like a
        // footballer either.
        foreach (var name in Twice([.. w.Clubs.Select(c => c.Name), .. w.Footballers.Select(f => f.Name), .. w.Leagues.Select(l => l.Title)]))
            yield return $"The name {name} is given twice.";
        // Ids and art seeds of clubs and footballers are compared as text in one pool: a seed may
        // not equal an id, nor a club's number a footballer's.
        foreach (var id in Twice([.. w.Clubs.Select(c => $"{c.Id}"), .. w.Footballers.Select(f => $"{f.Id}"), .. w.Clubs.Select(c => c.Art), .. w.Footballers.Select(f => f.Art)]))
            yield return $"The id or art seed {id} is given twice.";
        foreach (var c in w.Clubs)
            if (!w.Countries.ContainsKey(c.Country) || w.Leagues.All(l => l.Id != c.League) || c.Initials.Length is 0 or > 3 || c.Short.Length > 15)
                yield return $"{c.Name}: country, league, initials (1 to 3) or short name (up to 15).";
        foreach (var f in w.Footballers)
        {
            if (!w.Countries.ContainsKey(f.Country) || !w.Editions.ContainsKey(f.Edition) || f.Gender is not ("F" or "M"))
                yield return $"{f.Name}: country, edition or gender.";
            // Age is taken on the year's first day, when a footballer is youngest, so he is at
            // least 16 throughout. Other positions must be known ones and may not repeat the main
            // one.
            if (!Lanes.Areas.Contains(f.Area) || f.Others.Except(Lanes.Areas).Any() || f.Others.Contains(f.Area) || f.Overall is < 48 or > 94 || f.Age(w.YearStart) < 16)
                yield return $"{f.Name}: position, rating (48 to 94) or age (16 and up).";
        }
        // Rarity and stats are stored but derived. Computing them again shows whether someone
        // edited a footballer without running fill.
        foreach (var f in w.Footballers)
            if (f.Rarity != Fill.Rarity(f) || !f.Stats.SequenceEqual(Fill.Stats(f)))
                yield return $"{f.Name}: computed columns are out of date, run fill.";
        if (w.Footballers.Select(f => f.Country).Distinct().Count() < 60)
            yield return "Footballers of fewer than 60 countries.";
        // Shares run from 0 to 1; the cast keeps the division from being cut to whole numbers. The
        // lookups below need at least one footballer of each of the four rarities, as a missing
        // key throws.
        var shares = w.Footballers.CountBy(f => f.Rarity).ToDictionary(x => x.Key, x => x.Value / (double)w.Footballers.Length);
        if (shares["COMMON"] < 0.5 || shares["LIMITED"] > 0.35 || shares["RARE"] > 0.12 || shares["LEGENDARY"] > 0.03)
            yield return $"Too many great footballers: {string.Join(", ", shares.Select(s => $"{s.Key} {s.Value:P0}"))}.";
    }

    static IEnumerable<string> Ladder(World w)
    {
        // Each tier keeps its league beside it, because the rule on completed tiers needs both.
        var tiers = w.Leagues.SelectMany(l => l.Tiers.Select(t => (League: l, Tier: t))).ToList();
        // These ids are fixed. A league that is absent gives null, which differs from 30 and from
        // 0, and so is reported as well.
        if (!w.Ladder.Regions.Any(r => r.Name == "Region A" && r.Leagues.Any(l => l is { Id: 9, Code: "FTUE" }) && r.Leagues.Any(l => l.Id == 0))
            || w.Leagues.FirstOrDefault(l => l.Id == 9)?.Tiers[0].Id != 30 || w.Leagues.FirstOrDefault(l => l.Id == 0)?.Tiers[0].Id != 0)
            yield return "Region A must hold league 9 (FTUE, first tier 30) and league 0 (first tier 0).";
        foreach (var id in Twice([.. tiers.Select(t => $"tier {t.Tier.Id}"), .. w.Leagues.Select(l => $"league {l.Id}")]))
            yield return $"{id} is given twice.";
        foreach (var league in w.Leagues)
        {
            // Numbers must follow the position in the array: further down, Tiers[tier.Number] is
            // read as the next tier.
            if (!league.Tiers.Select(t => t.Number).SequenceEqual(Enumerable.Range(1, league.Tiers.Length)) || league.Tiers.Length is < 2 or > 5)
                yield return $"{league.Text}: two to five tiers, numbered from 1.";
            // The tie runs both ways: a league that opens at a level needs that club level to give
            // LEAGUE_UNLOCK with the league's id. A league without a level is skipped.
            if (league.Opens is { } level && !w.ClubLevels.Any(c => c.Level == level && c.Reward == new Reward("LEAGUE_UNLOCK", $"{league.Id}")))
                yield return $"{league.Text}: club level {level} doesn't unlock it.";
            if (league.Story.Length != 6)
                yield return $"{league.Text}: the story has six pages.";
            // Compares neighbours: first with second, second with third. Strength must rise, while
            // level and points may stay equal, with a missing one taken as 0. Each ask below needs
            // one of the same type above with at least as many cards and as high a rating: 3 cards
            // of 70 may become 4 of 72, but not 2 of 80. The asked value itself isn't compared.
            foreach (var (low, high) in league.Tiers.Zip(league.Tiers.Skip(1)))
                if (high.Overall <= low.Overall || (high.Level ?? 0) < (low.Level ?? 0) || (high.Points ?? 0) < (low.Points ?? 0)
                    || (low.Asks ?? []).Any(a => !(high.Asks ?? []).Any(b => b.Type == a.Type && b.Cards >= a.Cards && b.Overall >= a.Overall)))
                    yield return $"{league.Text} {high.Number} asks for less than the tier below.";
            foreach (var tier in league.Tiers)
            {
                var name = $"{league.Text} {tier.Number}";
                var asks = tier.Asks ?? [];
                // The chain is null only when level, points and completed tiers are all absent. An
                // empty list of completed tiers counts as 0 and is therefore reported too.
                if (asks.Length == 0 && (tier.Level ?? tier.Points ?? tier.Completed?.Length) != null)
                    yield return $"{name}: without a card to ask for, its other conditions are lost.";
                // Winning every match is the most a season can bring: with 10 matches at 3 points,
                // a tier may ask for 30 but not 31. Missing points compare as false and pass.
                if (tier.Points > league.Matches * w.Ladder.Points["win"] || (tier.Boosts ?? []).Keys.Except(w.Traits.Select(t => t.Id)).Any())
                    yield return $"{name}: points out of reach or an unknown trait.";
                // Read it as "no tier has this id and is fit to wait for". Fit means not the top
                // of its league, not waiting for others itself, and in a league that opens no
                // later than this tier's level. If either level is missing, that last comparison
                // is false and doesn't count against it.
                if ((tier.Completed ?? []).Any(id => tiers.All(t => t.Tier.Id != id || t.Tier == t.League.Tiers[^1] || t.Tier.Completed != null || t.League.Opens > tier.Level)))
                    yield return $"{name}: waits for a top tier, an unknown one, one that waits itself, or a league that opens later.";
                // Wants half as many footballers again as cards asked for, counting only what fits
                // into teams: at most 10 from an outfield lane and 1 goalkeeper. With 30 defenders
                // and 2 goalkeepers that makes 11, enough for 7 cards (10.5) but not for 8 (12). A
                // POSITION ask lies within one lane, so its cap is 99.
                foreach (var ask in asks)
                    // The year's first and last day are the worst: ages turn in between.
                    foreach (var day in new[] { w.YearStart, w.YearEnd })
                        if (w.Footballers.Where(f => Meets(w, f, ask, day)).Where(f => Sold(w, f, day)).CountBy(f => f.Lane)
                            .Sum(lane => Math.Min(lane.Value, ask.Type == "POSITION" ? 99 : lane.Key == "GKP" ? 1 : 5 * 2)) < ask.Cards * 1.5)
                            yield return $"{name}: too few footballers in packs for {ask.Cards} × {ask.Type} {ask.Value}, {ask.Overall} or better, on {day:O}.";
                // Each ask may be easy alone and still clash with the others over lanes, so they
                // are also tried together.
                if (!Eleven(w, asks))
                    yield return $"{name}: no eleven meets all it asks for.";
            }
            foreach (var tier in league.Tiers)
            {
                var track = w.Ladder.SeasonTracks.GetValueOrDefault(league.SeasonTrack(tier)) ?? [];
                // Steps at 0 points may stand at the start more than once, so they are skipped
                // before the order is judged: 0, 0, 3, 6 passes and 0, 3, 3 doesn't. The last step
                // must be within reach of a season of wins.
                if (track.Length == 0 || !Rising([.. track.SkipWhile(step => step.Points == 0)]) || track[^1].Points > league.Matches * w.Ladder.Points["win"])
                    yield return $"{league.Text} {tier.Number}: season track absent, out of order or out of reach.";
                // A tier number without an entry reads as 0 and fails the test for more than 0. An
                // empty track is left to the rule above, as it has no last step to compare with.
                if (track.Length > 0 && !(w.Ladder.FreeKick.FromPoints.GetValueOrDefault(tier.Number) is > 0 and var kick && kick <= track[^1].Points))
                    yield return $"{league.Text} {tier.Number}: its free kick lies beyond the season track.";
                // The first step that unlocks a tier must stand at the points the next tier asks
                // for, or at 0 if it asks for none. Without such a step Find gives null, which
                // equals no number. The top tier is left out because nothing follows it.
                if (tier != league.Tiers[^1] && Array.Find(track, step => step.Reward.Kind == "LEAGUE_TIER_UNLOCK")?.Points != (league.Tiers[tier.Number].Points ?? 0))
                    yield return $"{league.Text} {tier.Number}: its season track never opens the next tier, or for other points than that one asks for.";
            }
            if (!w.Ladder.PrestigeTracks.TryGetValue(league.Prestige, out var prestige) || !Rising(prestige))
                yield return $"{league.Text}: prestige track absent or out of order.";
        }
    }

    /// <summary>Opponents: ten for each tier, whole elevens, and each tier's stronger than the last.</summary>
    static IEnumerable<string> Squads(World w)
    {
        // Needs unique ids, as ToDictionary throws on a repeated one.
        var people = w.Footballers.ToDictionary(f => f.Id);
        foreach (var club in w.Clubs)
            if (!people.Values.Any(f => f.Club == club && f.Area == "GK"))
                yield return $"{club.Name} has no goalkeeper.";
        foreach (var league in w.Leagues)
            foreach (var tier in league.Tiers)
            {
                var ten = w.Opponents.Where(o => o.Tier == tier.Id).ToList();
                // The inner All means that no club has both the opponent's id and this league, so
                // an unknown club fails like one from another league.
                if (ten.Count != 10 || ten.DistinctBy(o => o.Club).Count() != 10 || ten.Any(o => w.Clubs.All(c => c.Id != o.Club || c.League != league.Id)))
                    yield return $"{league.Text} {tier.Number}: needs ten different clubs of its own league, run fill.";
                // The order of the tests matters: the eleven must be complete and its ids known
                // before people is indexed with them. For a tier of 70, an opponent from 66 to 74
                // passes.
                foreach (var o in ten)
                    if (o.Eleven.Distinct().Count() != 11 || o.Eleven.Any(id => !people.ContainsKey(id)) || people[o.Eleven[0]].Area != "GK"
                        || o.Eleven.Skip(1).Any(id => people[id].Area == "GK") || Math.Abs(o.Overall - tier.Overall) > 4)
                        yield return $"Opponent {o.Id}: eleven different footballers, a goalkeeper first, {o.Overall} near {tier.Overall}.";
            }
    }

    static IEnumerable<string> Shop(World w)
    {
        var packs = w.Shop.Packs;
        // The best rate among the coin bundles, used below to express gem prices in coins.
        var coinsPerGem = w.Shop.Coins.Max(c => c.Count / (double)c.Price);
        foreach (var key in Twice([.. packs.Select(p => p.Key)]))
            yield return $"The pack {key} is given twice.";
        foreach (var pack in packs)
        {
            if (pack.Key != pack.Key.ToLowerInvariant() || (pack.Sold != "never" && (pack.Price <= 0 || pack.Currency is null)))
                yield return $"{pack.Key}: lower case, and a price when it is sold.";
            // A pack tied to a league must be the one that league names, unless it is sold for
            // gems; then it is enough that the league exists.
            if (pack.League is { } id && w.Leagues.All(l => l.Id != id || (l.Pack != pack.Key && pack.Currency != "GEMS")))
                yield return $"{pack.Key}: league {id} doesn't know it.";
            foreach (var slot in pack.Slots)
            {
                // Odds such as 0.7, 0.2 and 0.1 don't add up to exactly 1 as doubles, hence the
                // tolerance.
                if (Math.Abs(slot.Odds.Values.Sum() - 1) > 1e-9)
                    yield return $"{pack.Key}: odds sum to {slot.Odds.Values.Sum()}.";
                // Takes the leaner of the year's two ends, as a pack's age limits let different
                // footballers in. Two are enough, or one if the pack itself names a single player.
                foreach (var band in slot.Odds.Keys)
                    if (Math.Min(Drawn(w, pack, band, w.YearStart).Count(), Drawn(w, pack, band, w.YearEnd).Count()) < Math.Min(2, pack.Of?.Players?.Length ?? 2))
                        yield return $"{pack.Key}: fewer than two footballers between {band}.";
            }
            var worth = Worth(w, pack);
            // At 100 coins per gem, a pack for 5 gems counts as 500 coins, so its cards may sell
            // for 300 at most. Any other currency gets a price so high that the rule never fires.
            var price = pack.Currency switch { "GEMS" => pack.Price * coinsPerGem, "COINS" => pack.Price, _ => double.MaxValue };
            if (pack.Sold is not ("never" or "tutorial") && worth > price * 0.6)
                yield return $"{pack.Key}: its cards sell for {worth:0} coins, a money machine at {price:0}.";
        }
        // What comes back is counted in the currency paid: an offer for gems must cost more gems
        // than it contains, and any other more coins.
        foreach (var offer in w.Shop.Offers.Turns.Concat(w.Shop.TwoTeams.Turns.SelectMany(teams => teams).Select(team => team.Offer)))
            if (packs.All(p => p.Key != offer.Pack) || offer.Price <= (offer.Currency == "GEMS" ? offer.Gems : offer.Coins))
                yield return $"The offer of {offer.Pack}: a known pack, and a price above what it gives back.";
        // Only open packs of five cards are compared, so that like stands against like. Sorting
        // comes before grouping because GroupBy keeps the order, which makes each pair a cheaper
        // pack and the next dearer one in the same currency.
        foreach (var kind in packs.Where(p => p.Sold == "always" && p.Of is null && p.Slots.Sum(s => s.Cards) == 5).OrderBy(p => p.Price).GroupBy(p => p.Currency))
            foreach (var (cheap, dear) in kind.Zip(kind.Skip(1)))
                if (Mean(w, cheap) >= Mean(w, dear))
                    yield return $"{dear.Key} costs more than {cheap.Key} and isn't better.";
    }

    static IEnumerable<string> Bonuses(World w)
    {
        // One pool for keys, ids and names; the prefix keeps a trait's number from being taken for
        // a skill's id.
        foreach (var name in Twice([.. w.Traits.Select(t => t.Key), .. w.Traits.Select(t => $"trait {t.Id}"), .. w.Skills.Skills.Select(s => s.Id), .. w.Skills.Skills.Select(s => s.Name)]))
            yield return $"{name} is given twice.";
        // A trait for particular footballers needs three times as many in packs as it wants cards:
        // 4 cards, 12 footballers. One that is open to everybody only has to want 2 to 11.
        foreach (var trait in w.Traits)
            if (trait.Cards is < 2 or > 11 || (trait.Of is { } of && w.Footballers.Count(f => of.Fits(f, w.YearStart) && Sold(w, f, w.YearStart)) < trait.Cards * 3))
                yield return $"The trait {trait.Name} can hardly be met.";
        // Distinct ids are counted, so the same skill offered twice at level 5 counts as one and
        // is reported.
        foreach (var (lane, levels) in w.Skills.Offers)
            foreach (var (level, offers) in levels)
                foreach (var offer in offers)
                    if (offer.Ids.Distinct().Count() != (level == 5 ? 2 : 1) || offer.Ids.Except(w.Skills.Skills.Select(s => s.Id)).Any())
                        yield return $"{lane}, level {level}: one known skill, two different ones at level 5.";
        // The expected lanes are written in alphabetical order because the keys are sorted before
        // they are compared.
        if (!w.Skills.Offers.Keys.Order().SequenceEqual(["DEF", "FWD", "GKP", "MID"]) || w.Skills.Offers.Values.Any(o => !o.Keys.Order().SequenceEqual([2, 3, 4, 5])))
            yield return "Skills are offered in four lanes at levels 2 to 5.";
        var steps = w.Upgrades.Levels;
        // Experience and coins must rise with each level, while the rating may stay the same but
        // not fall.
        if (steps.Length != 5 || steps.Zip(steps.Skip(1)).Any(s => s.Second.Xp <= s.First.Xp || s.Second.Coins <= s.First.Coins || s.Second.Overall < s.First.Overall))
            yield return "Five card levels, each dearer and better than the last.";
    }

    static IEnumerable<string> Board(World w)
    {
        // The six neighbours of a hexagonal tile, in three coordinates that sum to 0. A flower is
        // its centre and these six, seven tiles in all.
        int[][] around = [[1, -1, 0], [1, 0, -1], [0, 1, -1], [-1, 1, 0], [-1, 0, 1], [0, -1, 1]];
        var flowers = w.Album.Flowers;
        var sets = flowers.SelectMany(f => f.Sets).ToList();
        // Two coordinates name a tile, since the third follows from the sum of 0. A repeated name
        // therefore means that two flowers overlap.
        var places = flowers.SelectMany(f => around.Select(d => $"{f.At[0] + d[0]},{f.At[1] + d[1]}").Append($"{f.At[0]},{f.At[1]}"));
        if (Twice([.. places]).Any() || flowers.Any(f => f.At.Sum() != 0 || f.Sets.Length != 6) || Twice([.. sets.Select(s => $"{s.Id}"), .. flowers.Select(f => $"{f.Id}")]).Any())
            yield return "Flowers: coordinates sum to 0, six sets each, no tile or id twice.";
        // Spreads out from the first flower, adding one at a time that lies three steps from a
        // flower already reached, until none is left to add. Those never reached are cut off from
        // the rest.
        var reached = new HashSet<Flower> { flowers[0] };
        while (flowers.FirstOrDefault(f => !reached.Contains(f) && reached.Any(r => Far(f, r) == 3)) is { } next)
            reached.Add(next);
        if (reached.Count != flowers.Length)
            yield return "Every flower adjoins another: three steps from centre to centre.";
        if (sets.All(s => s.Id != 308) || w.Album.Map.Start != 308)
            yield return "Set 308 is the first one.";
        foreach (var set in sets)
            if (set.Cards is not (3 or 5 or 6) || !w.Album.Types.TryGetValue(set.Type, out var packs) || !packs.All(key => w.Shop.Packs.Any(p => p.Key == key && Helps(p, set))))
                yield return $"{set.Name}: 3, 5 or 6 cards, and a known type whose packs are on the shop's shelf and can hold a card for it.";

        // The pack must be on the shelf always or for a stage, and at least one footballer from
        // any of its bands must fit the set at the start of the year.
        bool Helps(Pack pack, CardSet set) => pack.Sold is "always" or "stage"
            && pack.Slots.SelectMany(s => s.Odds.Keys).SelectMany(band => Drawn(w, pack, band, w.YearStart)).Any(f => set.Of.Fits(f, w.YearStart));

        // A card lies in one set only, so all sets must be full at once: give each place a footballer, moving others on where needed.
        foreach (var day in new[] { w.YearStart, w.YearEnd })
        {
            // Who fills a place in which set. It starts empty for each of the two days, as ages
            // change who fits.
            var holder = new Dictionary<Footballer, CardSet>();
            // Asks once for each place, with a fresh set of tried footballers. A set that lacks
            // two cards is reported twice.
            foreach (var set in sets)
                for (var i = 0; i < set.Cards; i++)
                    if (!Place(set, []))
                        yield return $"{set.Name}: on {day:O} it can't be filled beside the others.";

            // Gives the set one more footballer: a free one, or one whose present set can find
            // another. If set 1 holds A but could use B, and set 2 takes only A, then set 1 moves
            // to B and set 2 gets A. tried lets each footballer be considered once per search,
            // which ends the recursion. holder changes only when the whole chain succeeds, so a
            // failed search leaves earlier places as they were.
            bool Place(CardSet set, HashSet<Footballer> tried)
            {
                foreach (var f in w.Footballers.Where(f => set.Of.Fits(f, day) && Sold(w, f, day)))
                    if (tried.Add(f) && (!holder.TryGetValue(f, out var other) || (other != set && Place(other, tried))))
                    {
                        holder[f] = set;
                        return true;
                    }
                return false;
            }
        }

        // Steps between two centres: the largest difference in any coordinate. From 0, 0, 0 to 1,
        // 2, -3 it is 3, so those flowers adjoin.
        static int Far(Flower a, Flower b) => a.At.Zip(b.At).Max(p => Math.Abs(p.First - p.Second));
    }

    static IEnumerable<string> Events(World w)
    {
        var (versus, stage) = (w.Events.Versus, w.Economy.StageEvent);
        if (versus.Editions.Length < 3 || Twice([.. versus.Editions.Select(e => e.Track)]).Any() || !Rising(versus.Track) || versus.Loser.Length == 0)
            yield return "Versus events: three editions or more, each with a track name of its own; a track that rises; a prize for the loser.";
        // The list pattern matches exactly one player, who must be the side's leader; a pack
        // without a list of players fails.
        foreach (var edition in versus.Editions)
            if (edition.Sides.Length != 2 || edition.Sides.Any(side => !w.Shop.Packs.Any(p => p.Key == side.Pack && p.Of?.Players is [var only] && only == side.Leader)))
                yield return $"{edition.Name}: two sides, each with a pack that holds its leader alone.";
        // The shop must close strictly earlier: at 2 times 7 days, 13 days pass and 14 don't.
        if (stage.ShopDays >= w.Events.VersusWeeks * versus.Days)
            yield return "The stage's shop closes before the next stage event.";
        // Uses the worst coin rate, the strictest case. Ten tokens at 50 coins make 500; if they
        // cost 5 gems and the poorest bundle gives 90 coins per gem, those gems buy only 450, and
        // the tokens are reported.
        if (w.Shop.StageTokens.Any(t => t.Count * stage.CoinsPerToken > t.Price * w.Shop.Coins.Min(c => c.Count / (double)c.Price)))
            yield return "Stage tokens turn into more coins than their gems would buy.";
    }

    static IEnumerable<string> Money(World w)
    {
        var e = w.Economy;
        // Each inner array is what a player gets at one moment. Single rewards are wrapped in an
        // array of their own, so that one loop can check them all.
        Reward[][] bundles =
        [
            .. e.Streak, e.Drills.Day, .. e.Drills.Week.Select(m => m.Gives), .. e.Scout.Track.Select(m => m.Gives), .. e.Divisions.Select(d => d.Gives),
            .. w.Album.Flowers.SelectMany(f => f.Sets.Select(s => s.Gives).Append(f.Gives)),
            .. w.Ladder.SeasonTracks.Values.Concat(w.Ladder.PrestigeTracks.Values).SelectMany(track => track).Select(step => new[] { step.Reward }),
            w.Events.Versus.Winner, w.Events.Versus.Loser, .. w.Events.Versus.Track.Select(step => new[] { step.Reward }),
            .. w.ClubLevels.Select(c => new[] { c.Reward }),
        ];
        // A pack reward must name a pack in the shop, except for the literal {pack}, which passes
        // without a lookup. Within one bundle each kind may appear only once.
        foreach (var bundle in bundles)
            if (bundle.Any(r => !Kinds.Contains(r.Kind) || (r.Kind == "CARD_PACK" && r.Value != "{pack}" && w.Shop.Packs.All(p => p.Key != r.Value))) || bundle.DistinctBy(r => r.Kind).Count() != bundle.Length)
                yield return $"Reward {string.Join(", ", bundle.AsEnumerable())}: unknown kind or pack, or one kind twice.";
        foreach (var drill in e.Drills.Pool.Where(d => !Objective.All.Contains(d.Objective)))
            yield return $"{drill.Objective}: nothing counts for this drill.";
        if (e.Streak.Length != 7)
            yield return "The streak has seven days.";
        // Both scales start at exactly 0 and rise strictly, and club levels are numbered from 1
        // without a gap.
        if (!Increasing(w.ClubLevels.Select(c => c.Supporters)) || !w.ClubLevels.Select(c => c.Level).SequenceEqual(Enumerable.Range(1, w.ClubLevels.Length))
            || !Increasing(e.Divisions.Select(d => d.Points)))
            yield return "Club levels and divisions rise from 0.";
    }

    /// <summary>
    /// The rating in the ask holds for every type, on top of the type's own condition. An unknown
    /// type is never met, so a misspelt one surfaces as too few footballers. Ages and MIN_OVR need
    /// a whole number as value, or Parse throws.
    /// </summary>
    public static bool Meets(World w, Footballer f, Ask ask, DateOnly day) => f.Overall >= ask.Overall && ask.Type switch
    {
        "Nationality" => w.Countries[f.Country] == ask.Value,
        "Age_Min" => f.Age(day) >= int.Parse(ask.Value),
        "Age_Max" => f.Age(day) <= int.Parse(ask.Value),
        "MIN_OVR" => f.Overall >= int.Parse(ask.Value),
        "POSITION" => f.Lane == ask.Value,
        "EDITION" => f.Edition == ask.Value,
        _ => false,
    };

    /// <summary>Looks for one eleven that meets every ask: the most wanted first, at most five in a lane and one goalkeeper.</summary>
    static bool Eleven(World w, Ask[] asks)
    {
        var eleven = new List<Footballer>();
        while (eleven.Count < 11)
        {
            // The asks that are still short. When none is left, the remaining places are free for
            // anyone, so fewer than eleven chosen is already a success.
            var open = asks.Where(a => eleven.Count(f => Meets(w, f, a, w.YearEnd)) < a.Cards).ToList();
            if (open.Count == 0)
                return true;
            // Takes the footballer who meets the most open asks, the first in the data on a tie,
            // and never takes a choice back. Goalkeepers drop out after one and a lane after five;
            // if nobody is left, MaxBy gives null and the search fails.
            if (w.Footballers.Where(f => !eleven.Contains(f) && eleven.Count(o => o.Lane == f.Lane) < (f.Lane == "GKP" ? 1 : 5))
                .MaxBy(f => open.Count(a => Meets(w, f, a, w.YearEnd))) is not { } next)
                return false;
            eleven.Add(next);
        }
        // The loop ends at eleven without looking at the last one chosen, so the asks are counted
        // once more.
        return asks.All(a => eleven.Count(f => Meets(w, f, a, w.YearEnd)) >= a.Cards);
    }

    /// <summary>Some pack that a player can buy may hold this footballer.</summary>
    static bool Sold(World w, Footballer f, DateOnly day) =>
        w.Shop.Packs.Any(p => p.Sold is "always" or "league" or "stage" && (p.Of?.Fits(f, day) ?? true) && p.Slots.Any(s => s.Odds.Any(o => o.Value > 0 && World.InBand(o.Key)(f))));

    /// <summary>
    /// The footballers a slot can give for one band of its odds. A pack without a condition of its
    /// own draws from all in the band.
    /// </summary>
    static IEnumerable<Footballer> Drawn(World w, Pack pack, string band, DateOnly day) => w.Footballers.Where(World.InBand(band)).Where(f => pack.Of?.Fits(f, day) ?? true);

    /// <summary>What the shop pays for its cards, on average.</summary>
    public static double Worth(World w, Pack pack) =>
        pack.Slots.Sum(s => s.Cards * s.Odds.Sum(o => o.Value * Drawn(w, pack, o.Key, w.YearEnd).Select(f => w.Shop.Sell[f.Rarity]).DefaultIfEmpty().Average()));

    /// <summary>
    /// Adds up the expected ratings of all cards rather than averaging them, so only packs with
    /// equally many cards compare. Five cards at 0.8 × 60 + 0.2 × 80 = 64 give 320. Each band needs
    /// a footballer, as Average throws on none.
    /// </summary>
    static double Mean(World w, Pack pack) => pack.Slots.Sum(s => s.Cards * s.Odds.Sum(o => o.Value * Drawn(w, pack, o.Key, w.YearEnd).Average(f => f.Overall)));

    /// <summary>
    /// A track may start at any number of points, so the check of the first value is switched off.
    /// </summary>
    static bool Rising(TrackStep[] track) => Increasing(track.Select(step => step.Points), from: null);

    /// <summary>
    /// Strictly rising: 0, 3, 3 fails. Unless from is null, the first number must equal it, and
    /// then the sequence may not be empty, as First throws.
    /// </summary>
    static bool Increasing(IEnumerable<int> numbers, int? from = 0) => (from is null || numbers.First() == from) && numbers.Zip(numbers.Skip(1)).All(n => n.First < n.Second);

    /// <summary>
    /// Gives each repeated name once, however often it occurs. Upper and lower case count as
    /// different.
    /// </summary>
    static IEnumerable<string> Twice(string[] names) => names.CountBy(n => n).Where(n => n.Value > 1).Select(n => n.Key);
}
