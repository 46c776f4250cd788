using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>How much the player has of one currency. A new amount is counted up or down to.</summary>
public partial class CurrencyCounter : Button
{
    Frames _frames = null!;
    Animator _animator = null!;
    int? _amount;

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

    protected override Type StyleKeyOverride => typeof(Button);

    public void Inject(Frames frames)
    {
        _frames = frames;
        _animator = new(this, frames);
    }

    public void SetAmount(int amount)
    {
        if (amount == _amount) return;
        var from = _amount ?? amount;
        _amount = amount;
        Detached.Run(() => _frames.TweenAsync(from, amount, IsEffectivelyVisible ? Durations.Reveal : default, value =>
        {
            // a newer amount goes on from here
            if (_amount == amount) Shown.Text = DataUtil.ToAmountText((int)value);
        }, token: this.LifetimeToken()));
    }

    /// <summary>Something that flew here has arrived.</summary>
    public Task Land() => _animator.PlayAsync("landing", Durations.Reveal);
}
