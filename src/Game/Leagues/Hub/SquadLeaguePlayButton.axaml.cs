using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>Begins or resumes a season, or tells that the eleven has to change first.</summary>
public partial class SquadLeaguePlayButton : Button
{
    public SquadLeaguePlayButton() => InitializeComponent();

    public bool IsAvailable => Classes.Contains(nameof(IsAvailable));

    protected override Type StyleKeyOverride => typeof(Button);

    /// <param name="matchCount">The number of the next match, from 1.</param>
    public void Init(int matchCount, int maxMatchCount)
    {
        Counter.IsVisible = matchCount > 1 && matchCount <= maxMatchCount;
        Counter.SetTerm("Leagues/Menu/Match_Counter", ("PARAM_VALUE", matchCount), ("AMOUNT_VALUE", maxMatchCount));
        Label.SetTerm(Counter.IsVisible ? "Leagues/BTN/Resume" : "Common/Play");
    }

    /// <param name="updateText">The button itself leads to the change that is needed, and says so.</param>
    public void UpdateButtonState(bool canPlay, bool updateText)
    {
        Classes.Set(nameof(IsAvailable), canPlay);
        Classes.Set("short", !canPlay && !updateText);
        if (canPlay || !updateText) return;
        Label.SetTerm("Leagues/BTN/UpdateSquad");
        Counter.IsVisible = false;
    }

    /// <summary>A line under the label. An empty one keeps its room, so that nothing jumps when the words come.</summary>
    public void ShowHint(string? hint) => (Hint.IsVisible, HintText.Text) = (hint != null, hint);

    public void SetInteractable(bool interactable) => IsEnabled = interactable;
}
