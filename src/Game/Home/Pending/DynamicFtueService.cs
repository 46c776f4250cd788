using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>No tutorial accompanies the player yet.</summary>
public sealed class DynamicFtueService
{
    /// <summary>A tutorial leads the player: home greets him with nothing else.</summary>
    public bool IsActive { get; set; }

    public bool CanTriggerCardUpgradeFtue => false;

    /// <summary>The season of the tutorial that is being played.</summary>
    public int CurrentSeason { get; set; }

    /// <summary>The card with which the tutorial introduces the album.</summary>
    public CardData? CollectionSetFootballer { get; private set; }

    public void SetCollectionSetUserFootballer(CardData card) => CollectionSetFootballer = card;

    public int LastCompletedSeason { get; set; }

    public Task FetchLastSeasonFinished() => Task.CompletedTask;
}
