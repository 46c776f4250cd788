using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>A footballer was hurt: the season waits until the eleven is changed.</summary>
public partial class LeagueInjuryPanel : SeasonPanel
{
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly Bus _bus = null!;

    public LeagueInjuryPanel() => InitializeComponent();

    public Task Open(UserFootballer injuredPlayer)
    {
        Card.CreateCard(injuredPlayer, GameConstants.Cards.BEAUTY_CARD).HideStaminaInjuryGauges();
        Detached.Run(() => ShowInjury(injuredPlayer));
        return Appear(Title, Card, Answer);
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
        _bus.Publish(new LeagueSeasonInterruptionEvent(true));
    }
}
