using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>A tile of the shop, pressed as a whole. It knows nothing of buying: its screen fills it and decides what a press does.</summary>
public abstract class ShopBaseButton : Button
{
    const double LoadDelay = 0.2, SecondsApart = 0.05, LongestStagger = 0.6;

    [Inject] readonly Frames _frames = null!;

    Action<int>? _touchCallback;
    int _index;
    bool _isDisappearing;

    protected ShopBaseButton() => Classes.AddRange(["tile", "ware"]);

    public int Price { get; private set; }

    /// <summary>What is paid.</summary>
    public CurrencyType CurrencyType { get; private set; }

    /// <summary>It can't be had now. A press is still told: it may lead to what is missing.</summary>
    public bool Disabled { get; private set; }

    /// <summary>The golden key on the tile.</summary>
    protected abstract Button CostVisual { get; }

    protected override Type StyleKeyOverride => typeof(Button);

    Animator Animator => field ??= new(this, _frames);

    public void SetDisabled() => SetAvailable(false);

    public void SetAvailable(bool isAvailable = true)
    {
        Disabled = !isAvailable;
        CostVisual.Classes.Set("short", Disabled);
    }

    /// <summary>The tiles of a list come one after the other.</summary>
    public void DoIntro(bool waitLoadDelay = true) => Detached.Run(async () =>
    {
        if (Durations.Move == TimeSpan.Zero) return;
        Animator.Set("waiting", true);
        await _frames.Delay((waitLoadDelay ? LoadDelay : 0) + Math.Min(_index * SecondsApart, LongestStagger), this.LifetimeToken());
        Animator.Set("waiting", false);
        await Animator.PlayAsync("intro", Durations.Move);
    });

    /// <summary>Comes to nothing when the tile gets another ware meanwhile, or is taken away.</summary>
    public void Disappear() => Detached.Run(async () =>
    {
        _isDisappearing = true;
        await Animator.PlayAsync("disappear", Durations.Move);
        if (_isDisappearing && this.IsAlive()) IsVisible = false;
    });

    protected void Init(int index, Action<int> touchCallback, bool doIntro, bool waitLoadDelay = true)
    {
        if (_isDisappearing) Animator.Skip();
        (_index, _touchCallback, _isDisappearing) = (index, touchCallback, false);
        if (doIntro) DoIntro(waitLoadDelay);
    }

    protected void SetPrice(CurrencyAmountButtonComponent cost, CurrencyType currency, int price)
    {
        (CurrencyType, Price) = (currency, price);
        cost.SetCost(currency, price, canPay: !Disabled);
    }

    protected override void OnClick()
    {
        base.OnClick();
        _touchCallback?.Invoke(_index);
    }
}
