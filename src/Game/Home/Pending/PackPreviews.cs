namespace Velmora.Game.Home;

/// <summary>There is no shop yet that could tell what is in a pack.</summary>
public sealed class PackPreviews
{
    /// <summary>None when the shop doesn't know the pack, or answers with an error.</summary>
    public Task<string?> GetPackIdFromName(string packName) => Task.FromResult<string?>(null);

    /// <summary>Asks what can be in the pack, and begins to show those cards as a league's deal that can't be bought. False when no answer came.</summary>
    public Task<bool> ShowLeaguePackNotForSale(string packId, string machineName, Action? onClose, bool showTimer, bool rewardPack) => Task.FromResult(false);
}
