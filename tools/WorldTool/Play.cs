using Velmora.Server.Content;

namespace Velmora.WorldTool;

/// <summary>What one day brings, and where it leaves the player.</summary>
record Day(int Number, int Coins, int Gems, int Packs, int Upgrades, int ClubLevel, int Team, int Cards, int Tiers, int CoinsLeft, int GemsLeft, string Plays);

/// <summary>
/// An ordinary player: five short matches and one league season a day, most drills, no videos, nothing sold, no deals.
/// Matches are averages; packs are really drawn, so that the eleven, its upgrades and the ladder follow from the files.
/// </summary>
sealed class Play(World w, bool alwaysLoses)
{
    sealed class Card(Footballer footballer)
    {
        public Footballer Footballer => footballer;
        public int Level = 1;
        public double Xp;
    }

    readonly Random _dice = new(7);
    readonly Dictionary<int, Card> _cards = [];
    readonly Dictionary<int, int> _tier = [];
    readonly Dictionary<int, double> _prestige = [];
    readonly Economy _e = w.Economy;
    double _coins, _gems, _supporters, _week, _division, _coinsIn, _gemsIn;
    int _level = 1, _rank, _packs;

    public static void Run(World world)
    {
        Console.WriteLine("day  coins in  gems in  packs  upgrades  club  team  cards  tiers  coins left  gems left  plays");
        foreach (var d in Days(world, 60))
            Console.WriteLine($"{d.Number,3}  {d.Coins,8}  {d.Gems,7}  {d.Packs,5}  {d.Upgrades,8}  {d.ClubLevel,4}  {d.Team,4}  {d.Cards,5}  {d.Tiers,5}  {d.CoinsLeft,10}  {d.GemsLeft,9}  {d.Plays}");
    }

    public static IEnumerable<Day> Days(World world, int days, bool alwaysLoses = false)
    {
        var player = new Play(world, alwaysLoses);
        return Enumerable.Range(1, days).Select(player.Next).ToList();
    }

    Day Next(int number)
    {
        (_coinsIn, _gemsIn, _packs) = (0, 0, 0);
        if (number == 1)
            Start();
        // The tutorial is three short seasons that are hard to lose; then the easiest league where a climb is possible.
        if (number == 1 && !alwaysLoses)
            for (var season = 0; season < 3; season++)
                Season(w.Leagues.First(l => l.Id == 9), 0.7);
        var league = w.Leagues.Where(l => l.Opens <= _level).Where(l => !Finished(l)).OrderBy(Blocked).ThenBy(l => Now(l).Overall).FirstOrDefault() ?? w.Leagues.First(l => l.Id == 9);
        var plays = $"{league.Text} {Now(league).Number}";
        Season(league, Math.Clamp(0.5 + (Team() - Now(league).Overall) * 0.03, 0.1, 0.8));
        Matches(_e.Match, 5, 0.5);

        _division += alwaysLoses ? 0 : 5 * (0.5 * 3 + 0.2);
        for (; _rank < _e.Divisions.Length && _e.Divisions[_rank].Points <= _division; _rank++)
            Claim(_e.Divisions[_rank].Gives);
        Drills(number);
        Get(new("GEMS", $"{_e.FreeGems.Gems}"));
        Claim(_e.Streak[(number - 1) % 7]);
        for (; _level < w.ClubLevels.Length && w.ClubLevels[_level].Supporters <= _supporters; _level++)
            Get(w.ClubLevels[_level].Reward);

        var upgrades = Upgrade();
        foreach (var pack in w.Shop.Packs.Where(p => p.Sold == "always" && p.Of is null).Concat(Wanted()).OrderByDescending(p => p.League != null).ThenByDescending(p => p.Price))
            for (var bought = 0; bought < (pack.League is null ? 9 : 1) && pack.Price <= (pack.Currency == "GEMS" ? _gems : _coins); bought++)
            {
                if (pack.Currency == "GEMS") _gems -= pack.Price; else _coins -= pack.Price;
                Open(pack);
            }
        return new(number, (int)_coinsIn, (int)_gemsIn, _packs, upgrades, _level, (int)Team(), _cards.Count, _tier.Values.Sum(), (int)_coins, (int)_gems, plays);
    }

    void Start()
    {
        (_coins, _gems) = (_e.Start.Coins, _e.Start.Gems);
        foreach (var area in _e.Start.Squad.Areas)
            Draw(_e.Start.Squad.Odds, f => f.Area == area);
        Open(w.Shop.Packs.First(p => p.Key == "pennant_signup"));
    }

    void Drills(int number)
    {
        // All of them on two days of three, else all but one; a loser manages the two that ask for no win or goal.
        var all = _e.Drills.Tasks;
        var done = alwaysLoses ? 2 : number % 3 == 0 ? all - 1 : all;
        Get(new("COINS", $"{(int)(done * _e.Drills.Pool.Average(d => d.Coins))}"));
        if (done == all)
            Claim(_e.Drills.Day);
        var before = number % 7 == 1 ? 0 : _week;
        _week = before + done * 10;
        foreach (var milestone in _e.Drills.Week)
            if (milestone.Points > before && milestone.Points <= _week)
                Claim(milestone.Gives);
    }

    void Season(League league, double win)
    {
        Matches(_e.LeagueMatch, league.Matches, win);
        var points = alwaysLoses ? 0 : league.Matches * (win * 3 + 0.2);
        var track = w.Ladder.SeasonTracks[league.Id == 9 ? "tutorial" : $"{Now(league).Number}"].Where(s => s.Points <= points).ToList();
        var before = _prestige.GetValueOrDefault(league.Id);
        _prestige[league.Id] = before + points;
        foreach (var step in track.Concat(w.Ladder.PrestigeTracks[league.Prestige].Where(s => s.Points > before && s.Points <= before + points)))
            Get(step.Reward with { Value = step.Reward.Value.Replace("{pack}", league.Pack) });
        if (!Finished(league) && !Blocked(league) && track.Any(s => s.Reward.Kind == "LEAGUE_TIER_UNLOCK") && (Next(league).Points ?? 0) <= points)
            _tier[league.Id] = _tier.GetValueOrDefault(league.Id) + 1;
    }

    void Matches(ByResult<Pay> pays, int count, double win)
    {
        foreach (var (pay, share) in alwaysLoses ? [(pays.Loss, 1d)] : new[] { (pays.Win, win), (pays.Draw, 0.2), (pays.Loss, 0.8 - win) })
        {
            Get(new("COINS", $"{(int)(count * share * pay.Coins)}"));
            _supporters += count * share * pay.Supporters;
            foreach (var card in Eleven())
                card.Xp += count * share * pay.Xp;
        }
    }

    int Upgrade()
    {
        var upgrades = 0;
        foreach (var card in Eleven().OrderByDescending(c => c.Footballer.Overall))
            while (card.Level < 5 && w.Upgrades.Levels[card.Level] is var next && card.Xp >= next.Xp && next.Coins * w.Upgrades.CoinsTimes[card.Footballer.Rarity] is var price && _coins >= price)
            {
                _coins -= price;
                card.Level++;
                upgrades++;
            }
        return upgrades;
    }

    /// <summary>Packs of the leagues whose next tier waits for cards.</summary>
    IEnumerable<Pack> Wanted() =>
        from league in w.Leagues
        where league.Opens <= _level && !Finished(league) && Missing(Next(league))
        from pack in w.Shop.Packs
        where pack.Key == league.Pack && pack.Sold == "league"
        select pack;

    bool Missing(Tier tier) => (tier.Asks ?? []).Any(a => _cards.Values.Count(c => Check.Meets(w, c.Footballer, a, w.YearEnd, Gain(c))) < a.Cards);

    /// <summary>Something other than points keeps the next tier shut.</summary>
    bool Blocked(League league) => Next(league) is var next && ((next.Level ?? 0) > _level || Missing(next)
        || (next.Completed ?? []).Any(id => w.Leagues.First(l => l.Tiers.Any(t => t.Id == id)) is var l && Now(l).Number <= l.Tiers.First(t => t.Id == id).Number));

    int Gain(Card card) => w.Upgrades.Levels[card.Level - 1].Overall;

    bool Finished(League league) => _tier.GetValueOrDefault(league.Id) == league.Tiers.Length - 1;

    Tier Next(League league) => league.Tiers[_tier.GetValueOrDefault(league.Id) + 1];

    Tier Now(League league) => league.Tiers[_tier.GetValueOrDefault(league.Id)];

    double Team() => Eleven().Average(c => c.Footballer.Overall + Gain(c));

    List<Card> Eleven() => [.. _cards.Values.GroupBy(c => c.Footballer.Lane).SelectMany(lane =>
        lane.OrderByDescending(c => c.Footballer.Overall + Gain(c)).Take(lane.Key switch { "GKP" => 1, "DEF" => 4, _ => 3 }))];

    void Claim(Reward[] rewards) => Array.ForEach(rewards, Get);

    void Get(Reward reward)
    {
        var (kind, value) = reward;
        if (kind == "COINS") (_coins, _coinsIn) = (_coins + int.Parse(value), _coinsIn + int.Parse(value));
        if (kind == "GEMS") (_gems, _gemsIn) = (_gems + int.Parse(value), _gemsIn + int.Parse(value));
        if (kind == "CLUB_SUPPORTERS") _supporters += int.Parse(value);
        if (kind == "CARD_PACK") Open(w.Shop.Packs.First(p => p.Key == value));
    }

    void Open(Pack pack)
    {
        _packs++;
        foreach (var slot in pack.Slots)
            for (var card = 0; card < slot.Cards; card++)
                Draw(slot.Odds, f => pack.Of?.Fits(f, w.YearEnd) ?? true);
    }

    void Draw(Dictionary<string, double> odds, Func<Footballer, bool> fits)
    {
        var roll = _dice.NextDouble();
        var band = odds.First(o => (roll -= o.Value) < 1e-9).Key;
        var found = w.Footballers.Where(World.InBand(band)).Where(fits).ToList();
        var footballer = found[_dice.Next(found.Count)];
        _cards.TryAdd(footballer.Id, new Card(footballer));
    }
}
