/*
 * Shows how much stamina the squad has left and waits for one answer, which reaches the caller of
 * Open as a bool. Open makes a fresh task and starts the fade without awaiting it; the two leaving
 * buttons and a successful refill all end in Answer, which completes that task. Open must come
 * first, since it sets the squad and the task that the rest read.
 */
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The eleven is tired: the player refills it, goes to change it, or plays on.</summary>
public partial class LeagueLowStaminaPanel : SeasonPanel
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly StaminaService _stamina = null!;

    TaskCompletionSource<bool> _answer = null!;
    UserSquad? _squad;

    public LeagueLowStaminaPanel() => InitializeComponent();

    /// <summary>
    /// Worked out anew at each read, from the squad that Open took. With no squad the list is
    /// empty.
    /// </summary>
    StaminaRefillPrice? Price => _stamina.ChoosePrice(_squad?.StaminaRefillPrices ?? []);

    /// <summary>True when the player goes to change it.</summary>
    public Task<bool> Open()
    {
        _answer = new();
        _squad = _player.GetPlayerSquad();
        Gauge.Value = _squad?.TeamStamina ?? 0;
        Stamina.Text = $"{Gauge.Value}{Terms.Spoken.PercentSign}";
        ShowPrice();
        Detached.Run(() => Appear(Frame));
        return _answer.Task;
    }

    void ShowPrice()
    {
        if (Price is not { } price)
        {
            Refill.HidePrice();
            return;
        }
        Refill.SetCost(DataUtil.CurrencyFilterToCurrencyType(price.Currency), price.Price, _stamina.CanPay(price));
        Refill.IsEnabled = price.Price > 0;
    }

    /// <summary>The next match must not begin while the server is still refilling.</summary>
    async Task RefillTeamStamina()
    {
        if (_squad is not { } squad || Price is not { } price || !await Refill.WhileBusy(() => _stamina.ProcessRefillTeamStamina(squad, price, onBought: ShowPrice))) return;
        Refill.HidePrice();
        Answer(leaves: false);
    }

    void Answer(bool leaves)
    {
        // Disappear is asked last, so a press during a refill doesn't start the fade. It returns
        // true once per Appear, which keeps SetResult from being called twice and throwing.
        if (!Refill.IsBusy() && Disappear()) _answer.SetResult(leaves);
    }

    void OnRefillStaminaBtn(object? sender, RoutedEventArgs press) => Detached.Run(RefillTeamStamina);

    void OnBackToSquadBtn(object? sender, RoutedEventArgs press) => Answer(leaves: true);

    void OnBtnClose(object? sender, RoutedEventArgs press) => Answer(leaves: false);
}
