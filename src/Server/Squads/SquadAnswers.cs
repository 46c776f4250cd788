/*
 * Turns squads, traits and clubs into the objects that queries return. Squad gathers ratings,
 * stamina and prices and calls Traits and Club for its parts. The preview in SquadOperations calls
 * Traits too, so a change of its shape reaches both answers.
 */
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Pictures;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <summary>Squads as clients get them.</summary>
sealed class SquadAnswers(SquadRules rules, TeamRating rating, Stamina stamina)
{
    public object Squad(Player player, Squad squad)
    {
        // Only the player's cards on the pitch count for traits and stamina, while the roster
        // below lists every stored place, substitutes and empty ones included.
        var eleven = SquadRules.Cards(player, squad.Roster);
        // The tier is null unless a league entry names this squad. The one fatigue figure serves
        // for all the stamina effects below.
        var (team, fatigue) = rating.Of(SquadRules.Lineup(player, squad.Roster), rules.TierOf(player, squad.Id));
        return new
        {
            id = squad.Id,
            name = squad.Name,
            createdOn = squad.Created,
            lastUpdated = squad.Updated,
            roster = squad.Roster.Select(place => new
            {
                footballerId = place.Card,
                pitchArea = place.Area,
                positionalLane = Lanes.Of(place.Area),
                pitchAreaRelativeCoords = new { x = place.X, y = place.Y },
            }),
            squadClubInfo = Club(player.Club),
            traits = Traits(eleven),
            teamOvr = team.OverallRating,
            teamAtk = team.Attack,
            teamPre = team.Pressing,
            teamPos = team.Possession,
            teamDef = team.Defense,
            teamStamina = (int)Math.Round(rules.TeamStamina(eleven)),
            teamStaminaEffects = new { atk = fatigue, pre = fatigue, pos = fatigue, def = fatigue, ovr = fatigue, uiColor = stamina.TeamBand(fatigue).Color },
            staminaRefillPrices = stamina.SquadPrices,
        };
    }

    /// <summary>
    /// A trait that needs 3 cards of one club lists all 4 ids when 4 are there.
    /// </summary>
    public object Traits(OwnedCard[] eleven) => new
    {
        activeTraits = rules.Traits(eleven).Select(active => new
        {
            id = active.Trait.Id,
            activationFactors = new { footballerIds = active.Cards.Select(card => card.Id) },
        }),
    };

    public static object Club(PlayerClub club) => new
    {
        id = club.Id,
        name = club.Name,
        crestId = club.Crest,
        crestUrl = Gallery.Crest(club.Crest),
        primaryColor = Hex(Art.ClubColors.From(club.Crest).Main),
        secondaryColor = Hex(Art.ClubColors.From(club.Crest).Second),
    };

    /// <summary>
    /// Each part takes two digits, so a red of 10 gives 0A; alpha is left out.
    /// </summary>
    static string Hex(SkiaSharp.SKColor color) => $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
}
