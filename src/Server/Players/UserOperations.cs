/*
 * Answers a player's requests about his own details, names, currencies, ranking and client state.
 * Queries only read the player they are given and shape an answer from him; mutations change him
 * directly, and most answer through the matching query, so that the client sees the new state. The
 * two name changes check the wish first and then announce an event to the transaction, but only if
 * the name really differs.
 */
using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Neighbours;
using Velmora.Server.Pictures;
using Velmora.Server.Squads;

namespace Velmora.Server.Players;

/// <summary>The player's own data.</summary>
sealed class UserOperations(World world, Names names, Neighbourhood neighbours, AccountStore accounts, Progress progress) : IOperations
{
    public sealed record NameInput(string Username);
    public sealed record ClubInput(string Name);
    public sealed record WalletInput(string[] Currencies);
    public sealed record StateInput(string GameState);

    [Query("user.userDetails")]
    public object Details(Player player)
    {
        // A player without an account, or with one that has no email, counts as a guest and gets
        // an empty email.
        var account = accounts.Of(player.Id);
        return new
        {
            coreId = player.Id,
            platformId = account?.Id,
            username = player.Name,
            inviteCode = player.Id,
            email = account?.Email ?? "",
            isGuest = account?.Email is null,
            ftueCompleted = player.FtueCompleted,
            ftueStaminaTutorialCompletedAt = player.Tutorial.StaminaAt,
            ftueCardSkillsTutorialCompletedAt = player.Tutorial.UpgradeAt,
            profilePictureUrl = Gallery.Avatar(player.Id),
            createdAt = player.Created,
            language = player.Language,
        };
    }

    [Mutation("user.setUsername")]
    public object SetName(Transaction transaction, Player player, NameInput input)
    {
        var name = names.Checked(input.Username, "offensive_username");
        // This covers the neighbours' names. A clash with another stored player shows only when
        // PlayerRows writes the row, and is refused there with the same code.
        if (neighbours.Bears(name))
            throw new Refusal("This name is taken.", "username_exists");
        // The comparison minds the case, so going from "Anna" to "ANNA" is a change and is
        // announced. It doesn't clash with his own row, whose name column stays the same.
        if (name != player.Name)
        {
            player.Name = name;
            transaction.Announce(new PlayerRenamed(player));
        }
        return Details(player);
    }

    [Query("user.userClub")]
    public object Club(Player player) => SquadAnswers.Club(player.Club);

    [Mutation("user.updateUserClub")]
    public object SetClub(Transaction transaction, Player player, ClubInput input)
    {
        var name = names.Checked(input.Name, "offensive_clubname");
        // The content's clubs have no rows among the players, so the unique column can't guard
        // their names; they are compared here, regardless of case.
        if (neighbours.Bears(name) || world.Clubs.Any(club => club.Name.Equals(name, StringComparison.OrdinalIgnoreCase)))
            throw new Refusal("This name is taken.", "clubname_exists");
        if (name != player.Club.Name)
        {
            player.Club.Name = name;
            transaction.Announce(new ClubRenamed(player));
        }
        return Club(player);
    }

    /// <summary>
    /// The refusal is thrown before the assignment, so a text of more than ten characters leaves
    /// the former language in place. The value assigned is also the answer.
    /// </summary>
    [Mutation("user.setUserLanguage")]
    public string SetLanguage(Player player, string input) =>
        player.Language = input.Length <= 10 ? input : throw new Refusal("This is no language.");

    /// <summary>
    /// Without an input all of Currency.Money is listed. With one, the order is still that of
    /// Currency.Money, and names that aren't in it are passed over without an error.
    /// </summary>
    [Query("user.userWallets")]
    public object Wallets(Player player, WalletInput? userWalletRequestInput = null) => Currency.Money
        .Where(currency => userWalletRequestInput?.Currencies.Contains(currency) ?? true)
        .Select(currency => new
        {
            totalBalance = player.Amount(currency),
            availableBalance = player.Amount(currency),
            fundsOnHold = 0,
            fundsOnHoldDeposit = 0,
            // Asked for under one name and answered under another: clients look for this one.
            currency = currency == Currency.TalentTokens ? "TalentTokens" : currency,
        });

    [Query("user.userBoosters")]
    public object Boosters(Player player) => new
    {
        boosters = new[]
        {
            new { boosterType = Currency.Stamina, quantity = player.Amount(Currency.Stamina), rewardCap = world.Economy.Stamina.Cap },
            new { boosterType = Currency.Injury, quantity = player.Amount(Currency.Injury), rewardCap = world.Economy.Injury.Cap },
        },
    };

    [Query("user.discoveredTraits")]
    public object Traits(Player player) => player.Traits.Select(trait => new { traitId = trait.Key, discoveredOn = trait.Value });

    [Query("user.userGlobalRanking")]
    public object Ranking(Player player)
    {
        // The points for the next tier are its threshold, not the distance to it: with 120 points
        // and the next division at 200 the answer is 200. In the last division it is the player's
        // own points, with an empty name.
        var (now, next) = progress.Division(player.DivisionPoints);
        return new
        {
            tierId = now.Id,
            tierName = $"{now.Name} {now.Rank}",
            division = now.Name,
            currentPoints = player.DivisionPoints,
            pointsToNextTier = next?.Points ?? player.DivisionPoints,
            nextTierName = next is null ? "" : $"{next.Name} {next.Rank}",
        };
    }

    [Query("user.userClubProgression")]
    public object ClubProgression(Player player)
    {
        // The id counts from zero where the level counts from one: level 1 has id 0.
        // ProfileOperations answers in the same way.
        var level = progress.ClubLevel(player.Supporters);
        return new { supportersCount = player.Supporters, level, id = level - 1 };
    }

    [Query("user.clientGameState")]
    public object ClientState(Player player) => new { gameState = player.ClientState };

    [Mutation("user.updateClientGameState")]
    public object SetClientState(Player player, StateInput input)
    {
        // The text replaces the former one whole and is kept as it came; nothing here looks into
        // it.
        player.ClientState = input.GameState;
        return ClientState(player);
    }
}
