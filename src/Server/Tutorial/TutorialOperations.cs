using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Tutorial;

/// <summary>The stars that greet a new player, the gifts with which he can try things out, and the tutorial's end.</summary>
sealed class TutorialOperations(World world, CardRules rules, CardAnswers cards, Stamina stamina, UserOperations users) : IOperations
{
    [Query("cards.pickStarCardChoices", Anyone = true)]
    public object Stars() => new
    {
        cards = world.Tutorial.StarLanes.Select(lane => cards.Card(world.Footballers.Where(footballer => footballer.Lane == lane).MaxBy(footballer => footballer.Overall)!)),
    };

    /// <summary>The tutorial's seasons have tired the club: it comes rested to its first true league. Who selects members gets the player's details.</summary>
    [Mutation("user.completeFtue")]
    public object Complete(Transaction transaction, Player player, Field? field = null)
    {
        if (!player.FtueCompleted)
            player.Cards.ForEach(card => stamina.Heal(card, transaction.Now));
        player.FtueCompleted = true;
        return field?.Members.Count > 0 ? users.Details(player) : player.Id;
    }

    /// <summary>Each is given once. A step that is repeated gets the same answer, and nothing more.</summary>
    [Mutation("user.dropCurrencyForFtueTutorial")]
    public string Grant(Transaction transaction, Player player, string ftueTutorialType)
    {
        switch (ftueTutorialType)
        {
            case "STAMINA_REFILL":
                if (player.Tutorial.StaminaAt is null)
                    player.Earn(Currency.Stamina, world.Tutorial.StaminaRefills);
                player.Tutorial.StaminaAt ??= transaction.Now;
                return player.Id;
            case "CARD_SKILL_UPGRADE":
                if (player.Tutorial.UpgradeAt is null)
                    PayForUpgrade(player);
                player.Tutorial.UpgradeAt ??= transaction.Now;
                return player.Id;
            default:
                throw new Refusal("There is no such tutorial.");
        }
    }

    /// <summary>The XP goes to the card in his newest league's eleven that has the least way to go, on the lowest level. The coins do for any of them that is ready.</summary>
    void PayForUpgrade(Player player)
    {
        var squad = player.Squads.LastOrDefault(squad => squad.League is not null) ?? player.DivisionSquad();
        var eleven = SquadRules.Cards(player, squad.Roster).Where(card => card.Level < CardRules.LastLevel).ToList();
        if (eleven.OrderBy(card => card.Level).ThenBy(rules.MissingXp).ThenByDescending(card => rules.Stats(card).OverallRating).FirstOrDefault() is not { } pupil)
            return;
        pupil.Xp += rules.MissingXp(pupil);
        player.Earn(Currency.Coins, eleven.Where(card => rules.MissingXp(card) == 0).Max(rules.Coins));
    }
}
