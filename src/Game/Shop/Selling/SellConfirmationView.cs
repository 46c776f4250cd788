using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <param name="Id">That of the owned card.</param>
/// <param name="Price">The coins that the shop pays.</param>
public sealed record SellCardData(string Id, int Price, UserFootballer UserFootballer);

/// <summary>One of the two callbacks is called, and hides the view.</summary>
public sealed record SellConfirmationViewInfo(SellCardData Data, Action? SuccessCallback, Action? CloseCallback);

/// <summary>The last step of a sale: a <see cref="SellCardPopup"/> over whatever screen, with the wallet in sight.</summary>
public sealed class SellConfirmationView : VelmoraBaseView<SellConfirmationViewInfo>
{
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly InputService _input = null!;

    SellConfirmationViewInfo _info = null!;

    /// <summary>The popup has its own way in and out.</summary>
    public SellConfirmationView() => Classes.Add("still");

    protected override Task OnInitializeAsync(SellConfirmationViewInfo info, CancellationToken token)
    {
        _info = info;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        var (card, onSold, onEnd) = _info;
        var wallet = _bars.HoldWalletInFront(_input);
        var popup = _instantiator.Instantiate<SellCardPopup>();
        Content = popup;
        popup.Show(new() { ID = card.Id, Price = card.Price, UserFootballer = card.UserFootballer }, () => onEnd = onSold, () =>
        {
            wallet.Dispose();
            onEnd?.Invoke();
        });
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        (Content as SellCardPopup)?.Hide();
        return base.OnCloseAsync(isInstant, token);
    }
}
