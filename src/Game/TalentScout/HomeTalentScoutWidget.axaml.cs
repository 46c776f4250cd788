/*
 * Keeps the home widget in step with the scout's deal. Init shows the present state and subscribes
 * to TalentScoutDealEvent; each event goes through OnDeal to ShowDeal, which sets activity, dot
 * and timer. A click opens the scout's state, or calls ShowAssistant while the widget is locked.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.TalentScout;

/// <summary>Leads to the scout, as soon as he has cards. It tells how long they last, and has a dot until they were seen.</summary>
public partial class HomeTalentScoutWidget : HomeWidget
{
    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Bus _bus = null!;

    bool _isListening;

    public HomeTalentScoutWidget()
    {
        InitializeComponent();
        TalentScout.Click += (_, _) => OnClick();
    }

    public override void Init()
    {
        base.Init();
        if (IsLocked) LockText = Terms.Get("HomeMenu/TalentScout") + "\n" + Terms.Get("ClubProgression/Level_Number", ("PARAM_VALUE", _player.GetFeatureClubLevel(Feature)));
        // The flag lets Init run again without a second subscription, which would handle each deal
        // twice.
        if (!_isListening) _bus.Subscribe<TalentScoutDealEvent>(_ => OnDeal()).RegisterTo(this.LifetimeToken());
        _isListening = true;
        ShowDeal();
    }

    void OnDeal()
    {
        // Read before ShowDeal overwrites it: only a change from inactive to active updates the
        // container and plays the entrance, not a new deal on an active widget.
        var wasActive = IsActive;
        ShowDeal();
        if (wasActive || !IsActive) return;
        RequestContainerUpdate();
        Detached.Run(PlayIn);
    }

    void ShowDeal()
    {
        IsActive = _scout is { IsInitialized: true, HasReceivedRecommendations: true };
        News.IsVisible = !_scout.AlreadySawRecommendation && !_player.BaseFtueCompletedThisSession && !IsLocked;
        if (IsActive && !IsLocked) Timer.Init(_scout.DropEndTime);
    }

    void OnClick()
    {
        if (IsLocked)
        {
            ShowAssistant();
            return;
        }
        _bus.Publish(new GameStateChangeEvent(EGameState.TalentScout));
    }
}
