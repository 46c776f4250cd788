using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.UI;

/// <summary>How much the player has of one currency. A new amount is counted up or down to.</summary>
public partial class CurrencyCounter : Button, IInjected
{
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    int _shown;

    public CurrencyCounter() => InitializeComponent();

    public CurrencyType Currency
    {
        get;
        set
        {
            field = value;
            Shown.Icon = RewardUtils.GetCurrencySprite(value);
        }
    }

    /// <summary>What it shows, or is counting to.</summary>
    public int Amount { get; private set; }

    protected override Type StyleKeyOverride => typeof(Button);

    public void OnInjected() => _animator = new(this, _frames);

    public void SetAmount(int amount)
    {
        Amount = amount;
        var length = amount != _shown && IsEffectivelyVisible ? Durations.Reveal : default;
        Detached.Run(() => _frames.TweenAsync(_shown, amount, length, Show, token: this.LifetimeToken()));

        void Show(double value)
        {
            // a newer amount goes on from where this one had come
            if (Amount != amount) return;
            _shown = (int)value;
            Shown.Text = DataUtil.ToAmountText(_shown);
        }
    }

    /// <summary>Something that flew here has arrived.</summary>
    public Task Land() => _animator.PlayAsync("landing", Durations.Reveal);
}
