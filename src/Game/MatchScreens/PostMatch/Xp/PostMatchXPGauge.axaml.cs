using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>Lies over a card and shows beneath it how far the card is on the way to its next level.</summary>
public partial class PostMatchXPGauge : Panel
{
    const double PopLength = 0.5;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _pop = new();
    ICardComponent? _card;
    CardData? _cardData;
    int _gain;

    public PostMatchXPGauge() => InitializeComponent();

    /// <summary>Where the XP flies.</summary>
    public Control XpGaugeTransform => Place;

    /// <summary>From 0 to 1; none while the gauge is hidden.</summary>
    public double? ShownFill => GaugeContent.IsVisible ? Fill.Value : null;

    /// <summary>Shows the card as it was before it gained this much. One that is at its top, or has enough for its next level, shows no gauge.</summary>
    public void SetStartingXP(ICardComponent cardComponent, int gainXP, int minXP, int maxXP)
    {
        (_card, _cardData, _gain) = (cardComponent, cardComponent.FootballerData?.CardData, gainXP);
        if (!HasCard()) return;
        SetXpGauge(_cardData!.Exp - gainXP, minXP, maxXP);
        GaugeContent.IsVisible = _cardData.Level < GameConstants.Skills.MAX_LEVEL && Ratio(_cardData.Exp, minXP, maxXP) < 1;
    }

    public void SetXpGauge(float cardXP, int minXP, int maxXP)
    {
        if (!this.IsAlive()) return;
        var ratio = Ratio(cardXP, minXP, maxXP);
        Fill.Value = ratio;
        Classes.Set("IsCompleted", ratio >= 1);
    }

    /// <summary>Also fills the gauge to the card's present XP.</summary>
    public bool IsXpGaugeCompleted(int minXP, int maxXP)
    {
        var ratio = Ratio(_cardData?.Exp ?? 0, minXP, maxXP);
        Fill.Value = ratio;
        return ratio >= 1;
    }

    /// <summary>The XP has arrived: the card jumps, and the gauge rises.</summary>
    public void RefreshXP(int minXP, int maxXP)
    {
        if (!HasCard()) return;
        var before = Fill.Value;
        SetXpGauge(_cardData!.Exp, minXP, maxXP);
        var after = Fill.Value;
        GainText.Text = $"+{_gain}";
        _pop.Play(this, stop => _frames.PlayClip(PopLength, Show, stop));

        void Show(double time)
        {
            Fill.Value = double.Lerp(before, after, time.Arrive(0, PopLength));
            Gain.Pose(scale: time.Land(0, 0.3), opacity: _gain > 0 ? 1 : 0);
            Place.Pose(scale: 1 + 0.25 * time.Swing(0, 0.3));
            _card!.SceneObject.RenderTransform = new TranslateTransform(0, -28 * time.Swing(0, 0.3));
        }
    }

    /// <summary>A level without room for XP counts as full.</summary>
    static float Ratio(float cardXP, int minXP, int maxXP) => maxXP > minXP ? (cardXP - minXP) / (maxXP - minXP) : 1;

    bool HasCard()
    {
        if (_cardData == null) TinyLog.Error("CardData is null.");
        return _cardData != null;
    }
}
