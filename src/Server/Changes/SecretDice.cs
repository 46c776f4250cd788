using Velmora.Server.Players;
using Velmora.Server.Storage;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Changes;

/// <summary>Chance that is the same after a restart, and that no client can foresee.</summary>
sealed class SecretDice(Secret secret)
{
    /// <summary>Other dice each time. It counts in the player, so it belongs into a transaction.</summary>
    public Dice For(Player player) => For($"{player.Id}/{player.Draws++}");

    /// <summary>The same dice for the same occasion, such as a match's id with its half.</summary>
    public Dice For(string occasion) => new(Convert.ToHexString(secret.Sign($"dice/{occasion}")));
}
