using Avalonia.Controls;
using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>A place on a league's prestige track: one of its steps, or the crest at which it begins.</summary>
public partial class PrestigeStepCell : UserControl
{
    ClubProgressionRewardUIParam? _param;

    public PrestigeStepCell() => InitializeComponent();

    /// <param name="param">None for the beginning.</param>
    /// <param name="progress">How much of the way to the step is done, from 0 to 1.</param>
    public void Show(ClubProgressionRewardUIParam? param, double progress, string countryCode)
    {
        if (_param?.Instance == Step) _param.Instance = null;
        _param = param;
        (Step.IsVisible, Start.IsVisible) = (param != null, param == null);
        if (param == null)
        {
            Detached.Run(() => Crest.InitAsync(LeagueTierIcon.NoTier, countryCode));
            return;
        }
        param.Instance = Step;
        Step.Classes.Set("right", param.DisplayedLevel % 2 == 0);
        Step.Initialize(param, countryCode);
        Step.InitializeProgressBar(progress);
        Step.SetState(param.CurrentState, animate: false);
    }
}
