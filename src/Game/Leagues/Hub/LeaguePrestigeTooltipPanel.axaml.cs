using Avalonia.Controls;

namespace Velmora.Game.Leagues;

/// <summary>Tells what prestige is, and how much of it the player has in the selected league. It covers the stage.</summary>
public partial class LeaguePrestigeTooltipPanel : UserControl
{
    [Inject] readonly LeagueService _leagues = null!;

    Action? _closeCallback;

    public LeaguePrestigeTooltipPanel()
    {
        InitializeComponent();
        GotIt.Click += (_, _) => Close();
    }

    public async Task Init(int currentPoints, int totalPoints, bool interactable, Action? closeCallback)
    {
        var countryCode = _leagues.CurrentLeague?.CountryCode ?? "";
        await Reputation.Init(currentPoints, totalPoints, _leagues.GetCurrentActiveLeagueRewardMinThreshold(), interactable, countryCode);
        PrestigeIcon.Init(countryCode);
        _closeCallback = closeCallback;
        IsVisible = true;
    }

    public void Close()
    {
        IsVisible = false;
        _closeCallback?.Invoke();
    }
}
