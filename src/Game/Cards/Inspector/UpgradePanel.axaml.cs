/*
 * Shows the step from a card's level to the next: experience, the skill it brings and the cost in
 * coins. Show fills it all from the card and asks CardUpgradeService what is missing.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>What the next level of a card brings, and what it takes.</summary>
public partial class UpgradePanel : UserControl
{
    [Inject] readonly CardUpgradeService _upgrades = null!;

    public UpgradePanel() => InitializeComponent();

    public void Show(CardData card)
    {
        var required = card.ExpRequired ?? 0;
        Levels.SetTerm("Popups/Card_Upgrade/Levels", ("0", card.Level), ("1", card.Level + 1));
        if (_upgrades.IsMissingExp(card)) Xp.SetTerm("Popups/Card_Upgrade/XPRemaining", ("PARAM_VALUE", DataUtil.ToAmountText(_upgrades.GetRemainingExp(card))));
        else Xp.Text = $"{DataUtil.ToAmountText(card.Exp)} / {DataUtil.ToAmountText(required)}";
        XpGauge.Value = _upgrades.BaseXp.GetShare(card);
        // The index counts from zero, so a card at level 3 reads the fourth entry. Past the end,
        // or without skills, the list is empty and the skill is hidden.
        ShowNextSkill(card.SkillStats.Skills?.ElementAtOrDefault(card.Level)?.SkillAvailables ?? []);
        ShowCost(card);
    }

    void ShowNextSkill(List<Skill> offered)
    {
        NextSkill.IsVisible = offered.Count > 0;
        if (offered.Count == 0) return;
        SkillIcon.SetSkill(offered[0]);
        if (offered.Count == 1)
        {
            SkillName.Text = $"{Terms.Get("Popups/Card_Upgrade/NewSkill")}{Terms.Spoken.Colon} {NameOf(offered[0])}";
            SkillDescription.SetTerm($"CardData/{offered[0].LocKeyDescription}");
        }
        else
        {
            SkillName.SetTerm("Popups/Card_Upgrade/ChooseSkill");
            SkillDescription.Text = string.Join(" · ", offered.Select(NameOf));
        }
    }

    void ShowCost(CardData card)
    {
        var (lacksExp, lacksCoins) = (_upgrades.IsMissingExp(card), _upgrades.IsMissingCoins(card));
        // Depends only on the card having skill data, not on what the player owns, so a press is
        // possible while something is lacking.
        Upgrade.IsEnabled = Xp.IsVisible = card.SkillStats.Skills != null;
        Upgrade.SetCost(CurrencyType.COINS, _upgrades.GetCost(card), !lacksExp && !lacksCoins);
        // Looks at coins alone: with enough coins but too little experience the button keeps this
        // class, though SetCost is told that the cost can't be met.
        Upgrade.Classes.Set("payable", !lacksCoins);
    }

    static string NameOf(Skill skill) => Terms.Get($"CardData/{skill.LocKeyName}");
}
