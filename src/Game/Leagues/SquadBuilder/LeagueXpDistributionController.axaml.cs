using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.Seasons;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Hands out over the pitch what the cards have earned in the season's last matches. The cards have it already; a press ends the show.</summary>
public partial class LeagueXpDistributionController : Panel
{
    const double SecondsForEachCard = 0.2, SecondsToLook = 1;
    const double PlaceLabelWidth = 56;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    readonly Dictionary<string, PostMatchXPGauge> _gauges = [];

    public LeagueXpDistributionController()
    {
        InitializeComponent();
        SkipXp.Click += (_, _) => IsSkipped = true;
    }

    /// <summary>The player has pressed, and wants to go on.</summary>
    public bool IsSkipped { get; private set; }

    /// <summary>Empties the list, also when the screen closes in the middle of it: nothing is shown twice.</summary>
    public async Task DistributeXP(SquadPitchPanel pitch, List<XpDistributionData> earnings, CancellationToken closed)
    {
        try
        {
            await _frames.Until(() => pitch.Cards.Count > 0, closed);
            foreach (var card in pitch.Cards) AddGauge(card, earnings.Find(earned => earned.CardId == card.Card.CardData!.UserCardId));
            await Show(earnings.FindAll(earned => earned.Xp >= 1 && _gauges.ContainsKey(earned.CardId)), closed);
        }
        finally
        {
            foreach (var gauge in _gauges.Values) gauge.Destroy();
            _gauges.Clear();
            earnings.Clear();
            IsVisible = false;
        }
    }

    void AddGauge(PitchCard card, XpDistributionData? earned)
    {
        if (earned == null) return;
        var gauge = _gauges[earned.CardId] = _instantiator.Instantiate<PostMatchXPGauge>();
        // the corner belongs to the label of the card's place
        gauge.Margin = new(0, 0, PlaceLabelWidth, 0);
        card.Children.Add(gauge);
        gauge.SetStartingXP(card.Card, earned.Xp, earned.MinXp, earned.MaxXp);
    }

    async Task Show(List<XpDistributionData> earnings, CancellationToken closed)
    {
        if (earnings.Count == 0) return;
        using var withoutBar = _bars.TopBarVisibility.Borrow(false);
        (IsVisible, Total.Text) = (true, $"+{earnings.Sum(earned => earned.Xp)}");
        await _frames.Delay(Durations.Reveal.TotalSeconds, closed);
        foreach (var earned in earnings.TakeWhile(_ => !IsSkipped))
        {
            var gauge = _gauges[earned.CardId];
            await Fly(Shield.MiddleIn(Particles), gauge.XpGaugeTransform.MiddleIn(Particles), closed);
            gauge.RefreshXP(earned.MinXp, earned.MaxXp);
            _sounds.Post("AUE_QUICKMATCH_XPDISTRIBUTION_PARTICLE_END");
        }
        // the last card that has jumped must land before its gauge goes
        await _frames.Delay(IsSkipped ? SecondsToLook / 2 : SecondsToLook, closed);
    }

    async Task Fly(Point start, Point goal, CancellationToken closed)
    {
        var trail = Bursts.Xp with { Count = 4, Speed = 240, Life = 0.4, Size = 72 };
        await _frames.PlayClip(SecondsForEachCard, time => Particles.Play(trail, start + (goal - start) * time.Share(0, SecondsForEachCard)), closed);
        Particles.Play(Bursts.Xp, goal);
    }
}
