using Avalonia;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>Shows the gems that a new club is given. They are the player's already; claiming lets them fly into his wallet.</summary>
public partial class FreeGemsView : VelmoraBaseView
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;

    public FreeGemsView()
    {
        InitializeComponent();
        Gems.Source = Pictures.Pile(Currency.Gems, rows: 3);
        Claim.Click += (_, _) => Detached.Run(OnClaimClicked);
    }

    VelmoraBaseView? TopBar => _views.TryGetView(EViewKey.TopBar, out var bar) ? bar : null;

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Owned.SetTerm("HomeMenu/FreeGems_Desc", ("PARAM_VALUE", _player.GetUserUserCurrency(CurrencyType.GEMS)));
        return base.OnOpenAsync(token);
    }

    Task OnClaimClicked()
    {
        Claim.IsEnabled = false;
        // the gems fly in front of the popup
        TopBar?.SetOverlay();
        return _player.RefreshPlayerWallet(Gems.TranslatePoint(new Rect(Gems.Bounds.Size).Center, this), OnLanded, CurrencyType.GEMS);
    }

    void OnLanded()
    {
        TopBar?.SetScreenSpaceCamera();
        Detached.Run(() => _views.DestroyViewAsync(this));
        _player.OnFreeGemReceived();
    }
}
