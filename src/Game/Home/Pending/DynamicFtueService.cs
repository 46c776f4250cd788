using Velmora.Game.Backend;

namespace Velmora.Game.Home;

public enum EFtueVariant
{
    Default = 0,
    A = 1,
    B = 2,
}

/// <summary>No tutorial accompanies the player yet.</summary>
public sealed class DynamicFtueService
{
    /// <summary>A tutorial leads the player: home greets him with nothing else.</summary>
    public bool IsActive { get; set; }

    /// <summary>The player is being asked for his consent: a tutorial holds back.</summary>
    public bool WaitingForGdpr { get; private set; }

    public void FetchingGdprConsent(bool isFetching) => WaitingForGdpr = isFetching;

    public bool CanTriggerCardUpgradeFtue => false;

    /// <summary>The season of the tutorial that is being played.</summary>
    public int CurrentSeason { get; set; }

    /// <summary>The card with which the tutorial introduces the album.</summary>
    public CardData? CollectionSetFootballer { get; private set; }

    public void SetCollectionSetUserFootballer(CardData card) => CollectionSetFootballer = card;

    public int LastCompletedSeason { get; set; }

    /// <summary>In the default one the guide says nothing during a season.</summary>
    public EFtueVariant Variant { get; set; }

    /// <summary>The term of the line that the guide is to say next.</summary>
    public string? CurrentDynamicDialog { get; set; }

    public void ShowBrisaDialog(string term) => CurrentDynamicDialog = term;

    public void HideBrisaDialog() => CurrentDynamicDialog = null;

    public Task FetchLastSeasonFinished() => Task.CompletedTask;
}
