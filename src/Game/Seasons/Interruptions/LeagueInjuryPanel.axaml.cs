using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Seasons;

/// <summary>A footballer was hurt: the season waits until the eleven is changed.</summary>
public partial class LeagueInjuryPanel : SeasonPanel
{
    [Inject] readonly QueryManager _queries = null!;

    TaskCompletionSource _answer = null!;

    public LeagueInjuryPanel() => InitializeComponent();

    /// <summary>Ends when the player goes to change it.</summary>
    public Task Open(UserFootballer injuredPlayer)
    {
        _answer = new();
        Card.CreateCard(injuredPlayer, GameConstants.Cards.BEAUTY_CARD).HideStaminaInjuryGauges();
        Detached.Run(() => ShowInjury(injuredPlayer));
        Detached.Run(() => Appear(Title, Card, Answer));
        return _answer.Task;
    }

    /// <summary>The match has only told who is hurt: for how long is asked while the card rises.</summary>
    async Task ShowInjury(UserFootballer injuredPlayer)
    {
        var present = (await _queries.Send(new GetFootballerQuery(injuredPlayer.FootballerId))).Data;
        if (present == null || Card.Card is not { } card) return;
        (injuredPlayer.Stamina, injuredPlayer.StaminaUiColor, injuredPlayer.Statuses) = (present.Stamina, present.StaminaUiColor, present.Statuses);
        card.ShowOrHideInjuryOutline();
    }

    void OnConfirmMakeChanges(object? sender, RoutedEventArgs press)
    {
        if (!Disappear()) return;
        Card.ReleaseCard();
        _answer.SetResult();
    }
}
