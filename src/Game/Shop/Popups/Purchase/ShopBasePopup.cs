using Avalonia.Controls;
using Avalonia.VisualTree;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>
/// A popup in which one thing is bought or sold. Its host makes one for each press and lays it over the stage; it takes itself away. Its layout is a
/// <c>popup</c> with <see cref="ShopPopupButtons"/>; what has the class <c>goods</c> leaps when the deal is done, and the popup gets the class <c>purchased</c>.
/// </summary>
public abstract class ShopBasePopup : UserControl, IDisposable
{
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _borrowed = new();

    ShopPopupButtons _buttons = null!;
    Action? _onHidden;
    bool _isIdle = true;

    protected ShopBasePopup()
    {
        Classes.Add("view");
        (Focusable, IsTabStop, FocusAdorner) = (true, false, null);
    }

    protected Animator Animator => field ??= new(this, _frames);

    public void Hide() => this.Destroy();

    /// <summary>Takes the popup away without a word to its host.</summary>
    public void ManualDispose()
    {
        _onHidden = null;
        Hide();
    }

    /// <summary>The host hears of the end once, also when the popup goes with its screen.</summary>
    public void Dispose()
    {
        _borrowed.Dispose();
        _onHidden?.Invoke();
        _onHidden = null;
        GC.SuppressFinalize(this);
    }

    protected void Show(ShopPopupButtons buttons, Action? closeCallback)
    {
        _buttons = buttons;
        _onHidden = () =>
        {
            _bus.Publish(new TransactionTakingPlaceEvent(false));
            closeCallback?.Invoke();
        };
        buttons.Action.Click += (_, _) => Command(OnBuy);
        buttons.Close.Click += (_, _) => Command(OnOutro);
        buttons.Continue.Click += (_, _) => Command(OnContinue);
        _bars.TopBarState.Borrow(BarsState.ShopPurchasePopup).AddTo(_borrowed);
        UpdateLayout();
        Animator.Set("open", true);
    }

    /// <summary>The button with the price was pressed.</summary>
    protected abstract Task OnBuy();

    protected virtual Task OnContinue() => OnOutro();

    protected async Task OnOutro()
    {
        Animator.Set("open", false);
        await Animator.PlayAsync("outro", Durations.Quick);
        Hide();
    }

    /// <summary>Asks the server. After a failure, which the shop has told, only the way back is left.</summary>
    protected async Task<bool> Run(Func<Task<bool>> purchase)
    {
        _buttons.Action.IsEnabled = _buttons.Close.IsEnabled = false;
        var isDone = false;
        try
        {
            return isDone = await _buttons.Action.WhileBusy(purchase);
        }
        finally
        {
            _buttons.Close.IsEnabled = !isDone;
        }
    }

    protected async Task PlayPurchase(string sound = "AUE_UI_SHOP_PURCHASE")
    {
        _sounds.Post(sound);
        Animator.Set("purchased", true);
        Sparkle();
        await Animator.PlayAsync("purchase", Durations.Reveal);
        _buttons.Continue.IsEnabled = true;
    }

    void Sparkle()
    {
        if (this.GetVisualDescendants().OfType<Control>().FirstOrDefault(part => part.Classes.Contains("goods")) is not { Parent: Panel place } goods) return;
        var particles = _instantiator.Instantiate<ParticleLayer>();
        place.Children.Add(particles);
        particles.Play(Bursts.Sparks, goods.Bounds.Center);
    }

    /// <summary>One at a time: presses meanwhile mean nothing.</summary>
    protected void Command(Func<Task> command) => Detached.Run(async () =>
    {
        if (!_isIdle) return;
        _isIdle = false;
        try
        {
            await command();
        }
        finally
        {
            _isIdle = true;
        }
    });
}
