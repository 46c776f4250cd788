/*
 * Draws one reward on the track and publishes Clicked with its configuration when pressed.
 * InitAsync has to run before a click or SetClaimed makes sense, as it supplies the configuration,
 * the place and the picture.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>One reward of a season's track: its picture stands above the bar, its points below. It lies in a canvas.</summary>
public partial class LeagueSeasonRewardTrackElement : Button
{
    [Inject] readonly Bus _bus = null!;

    public LeagueSeasonRewardTrackElement()
    {
        InitializeComponent();
        // Reads the configuration at the time of the click, since the constructor runs before
        // InitAsync has set it.
        Click += (_, _) => _bus.Publish(new Clicked(SeasonElementConfig!));
    }

    public readonly record struct Clicked(SeasonRewardConfig Reward);

    public SeasonRewardConfig? SeasonElementConfig { get; private set; }

    /// <summary>
    /// Avalonia looks a control's theme up by its own type; this keeps the plain button's.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    /// <param name="tierNumber">Of the tier that it unlocks, or -1.</param>
    public Task InitAsync(SeasonRewardConfig rewardConfig, double positionX, int tierNumber, string countryCode, bool interactable)
    {
        SeasonElementConfig = rewardConfig;
        // Centres the element: at 250 with a width of 100 its left edge is 200.
        Canvas.SetLeft(this, positionX - Width / 2);
        IsHitTestVisible = Focusable = interactable;
        Points.SetTerm("Leagues/Summary/Points_Required", ("0", rewardConfig.PointRequired));
        (Picture.Source, Sticker.Source) = (tierNumber > 0 ? null : rewardConfig.RewardIcon, rewardConfig.RewardCardPackStickerSprite);
        // For the other kinds Value needn't be an amount: for a tier key it is the tier's id.
        AmountTag.IsVisible = rewardConfig.RewardKind is ELeagueRewardType.COINS or ELeagueRewardType.GEMS or ELeagueRewardType.TALENT_TOKENS
            or ELeagueRewardType.INJURY_HEAL_BOOSTER or ELeagueRewardType.STAMINA_REFILL_BOOSTER or ELeagueRewardType.CLUB_SUPPORTERS;
        Amount.Text = rewardConfig.IsNotAvailable ? Terms.Get("Boosters/Icon_Full") : $"{rewardConfig.Value}";
        // Also true when a reward has no icon of its own, whatever its tier number.
        TierIcon.IsVisible = Picture.Source == null;
        return TierIcon.IsVisible ? TierIcon.InitAsync(tierNumber, countryCode, true) : Task.CompletedTask;
    }

    public void SetClaimed(bool isNew = true)
    {
        Prize.Classes.Add("locked");
        Check.SetAnimate(isNew);
        Check.Activate();
    }
}
