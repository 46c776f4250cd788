/*
 * Three public calls each pick one fixed look, and Show applies it whole, so no trace of the state
 * before is left. The count's text is set apart from them and outlives a change of state.
 */
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>Leads to the next tier's demands, and counts those that are met.</summary>
public partial class UnlockTierButton : Button
{
    const string Unlocked = nameof(Unlocked);

    public UnlockTierButton() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    public void UpdateUnlockRequirements(int met, int total) => Requirements.Text = $"{met}/{total}";

    public void Unlock() => Show(isUnlocked: true, isTop: false);

    public void Lock() => Show(isUnlocked: false, isTop: false);

    public void MaxTierReached() => Show(isUnlocked: true, isTop: true);

    void Show(bool isUnlocked, bool isTop)
    {
        Classes.Set(Unlocked, isUnlocked);
        // A locked button can still be pressed; only the top tier disables it and hides the count.
        IsEnabled = Requirements.IsVisible = !isTop;
        Label.SetTerm(isTop ? "Leagues/BTN/Upgrade_Tier_Max" : "Leagues/BTN/Next_Tier");
    }
}
