/*
 * Sends a typed code to the server and shows either its reward or the reason for the refusal,
 * after which another code can be typed. A click runs OnRedeem, which locks the form while the
 * query is under way and then hands the answer to Accept if it carries a reward, or else to
 * Refuse. Both end with the cursor back in the code box.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The player has got a reward for a code.</summary>
public readonly record struct AnalyticRedeemSuccessEvent(string Code);

/// <summary>Takes promotional codes, one after the other.</summary>
public partial class RedeemCodeView : VelmoraBaseView
{
    /// <summary>The server's words for codes that are known but give nothing more.</summary>
    static readonly string[] ExpiredCodes = ["This code has expired.", "User has reached maximum number of redemptions"];

    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public RedeemCodeView() => InitializeComponent();

    /// <summary>The player has seen what his code gave.</summary>
    void SetToEnterAnotherCodeState()
    {
        IsVisible = Accepted.IsVisible = true;
        Code.Clear();
        Code.Focus();
    }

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
        // Comes before the answer is handled, because both outcomes may put the focus in Code, and
        // a disabled control takes none.
        Form.IsEnabled = true;
        if (answer.Data is { } reward) await Accept(code, reward);
        else Refuse(answer);
    }

    async Task Accept(string code, Bundle reward)
    {
        _sounds.Post("AUE_UI_BUTTON_CONFIRM_ONVALIDATE");
        _bus.Publish(new AnalyticRedeemSuccessEvent(code));
        // Hidden, not closed, while the reward is shown. The view can be closed during that wait,
        // so IsOpen is asked before it is shown again.
        IsVisible = false;
        await _rewards.Show([reward]);
        if (IsOpen) SetToEnterAnotherCodeState();
    }

    void Refuse(BackendAnswer<Bundle> answer)
    {
        _sounds.Post("AUE_UI_NOTIFICATION_GENERIC_ERROR");
        // An answer without errors gives null here, which matches no entry, so the code is then
        // called invalid.
        var isExpired = ExpiredCodes.Contains(answer.Errors.FirstOrDefault()?.ClientText);
        // Whether the server was reached is asked first: without its answer nothing can be said
        // about the code itself.
        Refused.Show(!answer.IsReached ? "LoginMenu/Unreachable" : isExpired ? "SettingsMenu/RedeemCodeExpired" : "SettingsMenu/RedeemCodeInvalid", Code);
        Code.Focus();
    }
}
