/*
 * Creates a player and has him equipped before PlayerJoined is announced. Enrol finds a free name
 * and adds the player to the transaction; Equip then fills that same object with currency, cards
 * and a first squad. The names are picked by dice made from the new id, the cards by the secret
 * dice. With the tutorial switched off, Welcome also marks it as passed.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Neighbours;
using Velmora.Server.Pictures;
using Velmora.Server.Squads;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Players;

/// <summary>Gives a new player a name, a club and a first squad.</summary>
sealed class Newcomers(World world, SecretDice chance, SquadRules squads, Neighbourhood neighbours, Switches switches, GameServerOptions options)
{
    public Player Welcome(Transaction transaction, string language)
    {
        var player = Enrol(transaction, language);
        Equip(player);
        if (!switches.Tutorial)
        {
            player.PassTutorials();
            player.ClientState = """{"newLeaguePopupShown":true}""";
        }
        transaction.Announce(new PlayerJoined(player));
        return player;
    }

    Player Enrol(Transaction transaction, string language)
    {
        var names = world.Names;
        for (var tries = 0; ; tries++)
        {
            var id = options.NewId();
            var dice = new Dice(id);
            // The first try goes without a number; later ones add one from 0 to 9999. Each try
            // also has a new id, so its dice can pick other names.
            var number = tries == 0 ? "" : dice.Below(10_000).ToString();
            var (first, second, club) = (dice.Pick(names.First), dice.Pick(names.Second), dice.Pick(names.First));
            var player = new Player
            {
                Id = id,
                Name = first + second + number,
                Club = new(options.NewId(), Gallery.AnyCrest(dice)) { Name = $"{club} {second}s {number}".TrimEnd() },
                Created = options.Clock.GetUtcNow(),
                Language = language,
            };
            // Neighbours aren't stored, so their names have to be checked apart from those of real
            // players.
            if (neighbours.Bears(player.Name) || neighbours.Bears(player.Club.Name))
                continue;
            // A refusal is caught on tries 0 to 19, and on try 20 or later it goes to the caller.
            // Tries that ended at a neighbour's name count too.
            try
            {
                transaction.Add(player);
                return player;
            }
            catch (Refusal) when (tries < 20)
            {
                // The name is taken: the next one bears a number.
            }
        }
    }

    void Equip(Player player)
    {
        var start = world.Economy.Start;
        player.Earn(Currency.Coins, start.Coins);
        player.Earn(Currency.Gems, start.Gems);
        player.Earn(Currency.Stamina, start.StaminaBoosters);
        player.Earn(Currency.Injury, start.InjuryBoosters);

        var dice = chance.For(player);
        // Signs one card for each area, in the order of the areas, because Squad.Line pairs cards
        // with areas by position. The filter reads the cards signed so far, so no footballer comes
        // twice.
        foreach (var area in start.Squad.Areas)
            Sign(player, world.Draw(dice, start.Squad.Odds, f => f.Area == area && !Has(player, f)));
        var squad = new Squad { Id = options.NewId(), Name = player.Club.Name, Created = player.Created };
        squad.Roster = Squad.Line(player.Cards, start.Squad.Areas);
        squad.Updated = player.Created;
        player.Squads.Add(squad);
        squads.Discover(player, squad);

        // The reserve may come from any area, but still brings only footballers that he doesn't
        // have.
        for (var i = 0; i < start.Reserve.Cards; i++)
            Sign(player, world.Draw(dice, start.Reserve.Odds, f => !Has(player, f)));
    }

    static bool Has(Player player, Footballer footballer) => player.Cards.Exists(card => card.Footballer == footballer.Id);

    void Sign(Player player, Footballer footballer) =>
        player.Cards.Add(new() { Id = options.NewId(), Footballer = footballer.Id, StaminaAt = options.Clock.GetUtcNow() });
}
