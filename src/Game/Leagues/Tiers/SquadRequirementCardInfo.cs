/*
 * Borrows a card from the pool for one place and gives it back in Dispose. Init begins with
 * Dispose, so a place can be filled again without keeping its former card. Whoever drops the place
 * must call Dispose first, as LeagueTierListPanel.HideInfo does.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>One of the places that a requirement wants filled: a card that matches, or an empty plate.</summary>
public sealed class SquadRequirementCardInfo : Panel, IDisposable
{
    [Inject] readonly VelmoraPoolingService _pools = null!;
    [Inject] readonly LeagueService _leagues = null!;

    public ICardComponent? Card { get; private set; }

    public void Init(UserFootballer? footballer, string countryCode)
    {
        Dispose();
        if (footballer == null)
        {
            Children.Add(new Border { Classes = { "well" } });
            return;
        }
        Card = _pools.GetCardInstance(GameConstants.Cards.BEAUTY_CARD);
        Card.SetData(footballer, showCollectionIcon: true);
        Card.SetAnimatorEnabled(false);
        LeagueUtils.ShowOrHideTierCrest(countryCode, _leagues, Card);
        Children.Add((Control)Card);
    }

    public void Dispose()
    {
        // Undoes the switch made in Init before the card goes back to the pool. On a second call
        // Card is null, and just the children are cleared.
        Card?.SetAnimatorEnabled(true);
        Card?.ReleaseToPool();
        Card = null;
        Children.Clear();
    }
}
