using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Seasons;

/// <summary>A footballer was hurt: the season waits until the eleven is changed.</summary>
public partial class LeagueInjuryPanel : SeasonPanel
{
    [Inject] readonly PlayerManager _player = null!;

    TaskCompletionSource _answer = null!;

    public LeagueInjuryPanel() => InitializeComponent();

    /// <summary>Ends when the player goes to change it; after the last match he goes on to the season's summary.</summary>
    public Task Open(UserFootballer injuredPlayer, bool isLastMatch)
    {
        _answer = new();
        Way.SetTerm(isLastMatch ? "Common/Continue" : "Leagues/Interruption/BTN/ChangeSquad");
        Card.CreateCard(injuredPlayer, GameConstants.Cards.BEAUTY_CARD).HideStaminaInjuryGauges();
        Detached.Run(() => ShowInjury(injuredPlayer));
        Detached.Run(() => Appear(Title, Card, Answer));
        return _answer.Task;
    }

    /// <summary>The match has only told who is hurt: for how long is asked while the card rises.</summary>
    async Task ShowInjury(UserFootballer injuredPlayer)
    {
        if (await _player.RefreshFootballer(injuredPlayer)) Card.Card?.ShowOrHideInjuryOutline();
    }

    void OnConfirmMakeChanges(object? sender, RoutedEventArgs press)
    {
        if (!Disappear()) return;
        Card.ReleaseCard();
        _answer.SetResult();
    }
}
