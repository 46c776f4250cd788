using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The player has got a reward for a code.</summary>
public readonly record struct AnalyticRedeemSuccessEvent(string Code);

/// <summary>Takes promotional codes, one after the other.</summary>
public partial class RedeemCodeView : VelmoraBaseView
{
    /// <summary>The server's words for codes that are known but give nothing more.</summary>
    static readonly string[] ExpiredCodes = ["This code has expired.", "User has reached maximum number of redemptions"];

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public RedeemCodeView() => InitializeComponent();

    protected override void OnInjected()
    {
        RedeemCode.Click += (_, _) => Detached.Run(OnRedeem);
        Close.Click += (_, _) => Detached.Run(() => _views.DestroyViewAsync(this));
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        await base.OnOpenAsync(token);
        Code.Focus();
    }

    async Task OnRedeem()
    {
        var code = Code.Text ?? "";
        Refused.Clear();
        Accepted.IsVisible = false;
        Form.IsEnabled = false;
        var answer = await RedeemCode.WhileBusy(() => _queries.Send(new RedeemCodeQuery(code)));
        Form.IsEnabled = true;
        if (answer.Data is { } reward) Accept(code, reward);
        else Refuse(answer);
        Code.Focus();
    }

    void Accept(string code, RedeemedReward reward)
    {
        _bus.Publish(new AnalyticRedeemSuccessEvent(code));
        _sounds.Post("AUE_UI_BUTTON_CONFIRM_ONVALIDATE");
        Code.Clear();
        Accepted.IsVisible = true;
        var (kind, amount) = (reward.RewardKind, reward.RedeemedRewardValue.Value);
        _toasts.ShowNotification(new(ToastNotificationType.Info, "SettingsMenu/RedeemCodeReward", Data: $"{amount} {Terms.Get("Enums/REWARDS_" + kind)}"));
        Detached.Run(() => _player.RefreshPlayerWallet(currencyType: Enum.TryParse<CurrencyType>(kind, out var currency) ? currency : CurrencyType.None));
    }

    void Refuse(BackendAnswer<RedeemedReward> answer)
    {
        _sounds.Post("AUE_UI_NOTIFICATION_GENERIC_ERROR");
        var isExpired = ExpiredCodes.Contains(answer.Errors.FirstOrDefault()?.Text);
        Refused.Show(!answer.IsReached ? "LoginMenu/Unreachable" : isExpired ? "SettingsMenu/RedeemCodeExpired" : "SettingsMenu/RedeemCodeInvalid", Code);
    }
}
