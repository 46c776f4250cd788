/*
 * Opens views and main screens one after another and checks that a player can get in and out of
 * them. One test shows the views directly through the view service, on top of a match already
 * begun, because some need its services. The other two go through the game states, one while the
 * server's answers are held back and one to leave by Escape. PressedByEscape tells which button
 * Escape would press, and CoverOf tells what lies over a view.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class EveryViewJourney
{
    /// <summary>In every other view Escape must find a button that leads back.</summary>
    static readonly EViewKey[] WithoutButtonBack =
    [
        // bars, toasts and covers, and what passes by itself
        EViewKey.ToastNotification, EViewKey.DailyDrillToastNotification, EViewKey.TalentScoutToastNotification, EViewKey.InGameLoading, EViewKey.TopBar, EViewKey.TabBar,
        EViewKey.Preloader, EViewKey.VideoTransitionStamina, EViewKey.VideoTransitionQuickMatch,
        // nothing lies before them
        EViewKey.Welcome, EViewKey.Login, EViewKey.PickYourStar, EViewKey.UserInfo, EViewKey.ForceUpdate, EViewKey.MainMenu,
        // the tabs lead home: see below
        EViewKey.Shop, EViewKey.Squad, EViewKey.SquadCollection, EViewKey.Collection,
        // a match is played to its end
        EViewKey.GameModeIntro, EViewKey.MatchMaking, EViewKey.HomeSquad, EViewKey.KickOff, EViewKey.MatchExperience, EViewKey.Scoreboard,
        EViewKey.FakeHalfTime, EViewKey.HalfTimeQuick, EViewKey.HalfTimeSub, EViewKey.FreeKickInterruptionPopup,
        // their button comes with what they show, and their own journeys press it
        EViewKey.QuickMatchExperience, EViewKey.RewardsView, EViewKey.PostMatchResult, EViewKey.OnboardingSquad,
        // the guide is heard out
        EViewKey.Ftue, EViewKey.Popup, EViewKey.OnBoarding,
    ];

    /// <summary>
    /// Goes through GameViews.All, so a view is tested as soon as it is listed there. If it takes
    /// an argument, an object of that type belongs in the arguments, since without one it is opened
    /// by its key alone. If Escape finds no button in it, its key belongs in WithoutButtonBack.
    /// </summary>
    [AvaloniaFact]
    public async Task Every_view_opens_and_closes()
    {
        await using var player = Journey.Start(language: LanguageJourneys.Chosen ?? "en");
        // the screens of a match and of a season need their services
        await HandedMatch.Begin(player);
        var home = GameStateUtils.VelmoraGameStateService!.CurrentState!;
        // The current state's container is replaced by a child scope with the quick match
        // services, so code that resolves through the state and the views taken from this scope
        // find the same ones.
        var services = home.Container = home.Container.BeginLifetimeScope(QuickMatchService.RegisterServices);
        await player.KnowLeagues();
        player.Season.CreateSeasonAndSetAsCurrent(leagueId: 0, tierId: 0);
        var views = services.Resolve<IViewService>();
        player.Server!.Switches.Streak = true;
        await player.While(services.Resolve<PlayerManager>().Initialize(force: true));
        await player.While(services.Resolve<DailyRewardsService>().RequestDailyRewards());
        // Several arguments share this card. It exists only once the footballers are loaded, and
        // it needs at least two skills, because the last argument takes the second.
        var card = services.Resolve<PlayerManager>().UserFootballers[0];
        var story = services.Resolve<ISceneObjectInstantiator>().Instantiate<FeatureStory>();
        story.Fill(new(EOnBoarding.GenericNarrator, []), [new("FTUE/Squad_Intro")]);
        // a view with arguments needs some here
        object[] arguments =
        [
            new GenericPopupInitParam("SettingsMenu/LogOutConfirm_Title", "SettingsMenu/LogOutConfirm_Desc", "Common/Ok", DownloadSizeMB: 3.456f),
            new LanguageViewInitParam(_ => Task.FromResult(false)),
            new SettingViewInitParam(Nothing, Nothing, Nothing, Nothing),
            new PopupData { TitleText = [new("en", "News")] },
            new CardInspectorViewInfo(card),
            new TrainingViewInfo(),
            new Info(LoginState.FreePack),
            new SquadCollectionInfo(CrossBoardButtonInteractable: true),
            new CollectionViewInfo(),
            new LeagueRewardViewParam(new() { Id = 0, Name = "League_England", NameLocalizationKey = "Leagues_England" }, null, LeagueRewardCloseContext.SquadBuilder),
            LevelUpUIData.MockValue,
            new LeaderboardInfo(ELeaderboardType.COMPLETED_COLLECTIONS),
            new LeaderboardEventViewInfo(new() { Event = new() { ActivityType = LeaderboardEventType.UPGRADE_CARD } }),
            new MainPrizeExplainerViewParam(0),
            new PlayerProfileViewInfo("", CanEditProfile: true, new() { Club = new() { Name = "Harbour Gulls" }, TopCards = [card.CardData] }),
            new FriendsReferralRewardViewInfo([new("ACTIVE", 1, null, null)]),
            new FriendsReferralAcceptedInviteInfo([new(null, null, "Mara")]),
            new DivisionsSceneView.Info(new() { DivisionDatas = [new() { DivisionName = "Gold", TiersData = [new(services.Resolve<PlayerManager>().Tiers[7], 0, new(), Nothing)] }] }, 20),
            new SellConfirmationViewInfo(new(card.CardData.UserCardId, 40, card), null, null),
            new GetMoreResourcePopupInfo(CurrencyType.COINS, 150),
            new GetCardsPopup.GetCardsPopupInfo([]),
            new GetMoreCoinsPopupInfo(CurrencyType.GEMS, _ => { }, () => { }),
            new BoosterCapReachedInfo(CurrencyType.InjuryHeal, 20, 20),
            new NotEnoughBoosterInfo(CurrencyType.StaminaRefill, 1, 3, CurrencyType.GEMS, 40, 8),
            new SquadBuildingDailyDealPopupInfo { DealType = SquadBuildingDailyDealPopupInfo.EDealType.LeagueCardPack, MachineName = "gold_five" },
            new OnBoardingViewInfo(story),
            new RewardsPreviewView.RewardsPreviewViewInfo([new(DDRewardKind.COINS, 100)], null),
            new PackOpeningSummaryView.Info(new RewardData { CardPackCards = [card.CardData] }, null),
            new OnBoardingSquadView.Info(OnBoardingSquadView.State.League),
            new PostMatchResultArgs(services.Resolve<ISceneObjectInstantiator>().Instantiate<PostMatchTimeline>(), default, default, new(null, "Mara"), new(null, "Jon"), 2, 1),
            new KeyEventsViewArgs([], Nothing),
            new SkillInspectorArgs(card.CardData.SkillStats.Skills![1].SkillAvailables[0], () => { }),
        ];

        foreach (var (key, _, template) in GameViews.All)
        {
            var type = template.Create().GetType();
            // An object fits if the view derives from VelmoraBaseView closed over exactly that
            // object's type; a subclass of the expected type is no fit, and the first fit wins.
            // The variable is dynamic so that ShowViewAsync is bound by the object's real type,
            // which the object array hides.
            dynamic? argument = Array.Find(arguments, one => type.IsSubclassOf(typeof(VelmoraBaseView<>).MakeGenericType(one.GetType())));
            await player.While(argument == null ? views.ShowViewAsync(key) : views.ShowViewAsync(key, argument));
            await player.Pass(0.2);
            if (key == EViewKey.WebviewLeaderboard) await player.CopyAddress();
            if (key == EViewKey.TalentScout) await player.While(views.DestroyViewAsync(EViewKey.OnBoarding));
            player.Picture(key.ToString());
            Assert.True(views.TryGetView(key, out var view) && view.ViewState == EViewState.Opened, $"{key} didn't open");
            if (CoverOf(view, player) is { } cover) player.Fail($"{cover.GetType().Name} covers {key}.");
            // Fails when Escape presses nothing and also when it presses a button outside this
            // view. The press is swallowed, so the view is still open for DestroyViewAsync.
            if (!WithoutButtonBack.Contains(key)) Assert.True(view.IsVisualAncestorOf(PressedByEscape(player)), $"Escape doesn't lead out of {key}");
            await player.While(views.DestroyViewAsync(key));
            // A view that stayed behind could cover the next one or catch its Escape.
            Assert.False(views.TryGetView(key, out _));
        }

        static Task Nothing() => Task.CompletedTask;
    }

    [AvaloniaFact]
    public async Task A_main_screen_that_waits_for_the_server_says_so()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = true);
        await SignInWithAllOpen(player);

        foreach (var screen in LanguageJourneys.Screens.Concat([EGameState.Squad, EGameState.QuickMatch, EGameState.Division]))
        {
            Task going;
            // The task may be unable to finish while the line is held, so it is awaited only after
            // this block; awaiting it inside could hang.
            using (player.Line.Hold(""))
            {
                going = player.Go(screen);
                await player.Pass(2);
                // A screen that needs no answer may already be there. Otherwise the loading view
                // must be on top, not merely somewhere in the tree.
                Assert.True(going.IsCompleted || player.Seen<LoadingView>().Any(player.IsOnTop), $"Nothing tells that {screen} loads");
            }
            await player.While(going);
            await player.Until(() => !player.Seen<LoadingView>().Any(player.IsOnTop), $"see {screen}");
            await player.Pass(0.5);
            await player.While(player.Go(EGameState.MainMenu));
        }
    }

    [AvaloniaFact]
    public async Task Escape_leads_home_from_every_main_screen()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = true);
        await SignInWithAllOpen(player);
        Assert.Null(PressedByEscape(player));

        foreach (var screen in LanguageJourneys.Screens.Append(EGameState.Squad))
        {
            await player.While(player.Go(screen));
            await player.Pass(0.5);
            // Without this, the wait after Escape could be met by a home screen that never went
            // away.
            Assert.DoesNotContain(player.Seen<HomeView>(), player.IsOnTop);
            player.Key(Key.Escape);
            await player.Until(() => player.Seen<HomeView>().Any(player.IsOnTop), $"come home from {screen}");
            await player.Pass(0.5);
        }
    }

    static async Task SignInWithAllOpen(Journey player)
    {
        await player.SignIn();
        await player.SeeHome();
        player.Get<PreferenceStore>().Set($"{EOnBoarding.TalentScout}", 0);
        await player.Change(club => club.Supporters = 130);
        // The club was changed on the server, and the game keeps its old copy until it is made to
        // ask again, so this comes last.
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
    }

    /// <summary>The press is caught before it does anything: these views stand outside their game states.</summary>
    static Button? PressedByEscape(Journey player)
    {
        Button? pressed = null;
        // The class handler hears the click of any button before that button's own handlers, and
        // marking it handled keeps those and a bound command from running. It lives for this one
        // key only, so later presses work as usual. Null means that no button was clicked.
        using (Button.ClickEvent.AddClassHandler<Button>((button, click) => (pressed, click.Handled) = (button, true))) player.Key(Key.Escape);
        return pressed;
    }

    /// <summary>
    /// A DialogLayer counts whatever its ZIndex, another view only with a higher one, which also
    /// rules out the view itself. Both must be on top too, as an open view may lie underneath.
    /// </summary>
    static Control? CoverOf(VelmoraBaseView view, Journey player) =>
        player.Seen<Control>().FirstOrDefault(other => (other is DialogLayer || other is VelmoraBaseView && other.ZIndex > view.ZIndex) && player.IsOnTop(other));
}
