/*
 * Sets up a match for tests that want its screens without a running match state. Begin signs in,
 * opens a match scope on top of the home state's container, loads the configuration and
 * initialises the service with a made-up opponent. Tests then open single views with Open, or
 * build events with Moment, hand them to Play or PlayHalf and wait with Reach.
 */
using Autofac;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using Moment = Velmora.Game.MatchScreens.ShortMatchExperienceEntryView.EventData;

namespace Velmora.Tests;

/// <summary>The screens of a match without its states and its stream: the test hands the moments in.</summary>
public sealed class HandedMatch
{
    /// <summary>
    /// Ids of the traits that GiveBonuses activates, the first for the player's squad and the
    /// second for the opponent's; they are not points.
    /// </summary>
    const int AllForward = 8, OldHeads = 5;

    readonly Journey _player;
    readonly ILifetimeScope _scope;
    int _moments;

    /// <summary>
    /// Needs a signed-in player, since it reads the current state and the squad; Begin sees to that
    /// order.
    /// </summary>
    HandedMatch(Journey player)
    {
        _player = player;
        var home = GameStateUtils.VelmoraGameStateService!.CurrentState!;
        // The child scope also replaces the home state's own container, so whatever resolves
        // through that state finds the match services too.
        _scope = home.Container = home.Container.BeginLifetimeScope(MatchGameState.RegisterServices);
        var eleven = Get<PlayerManager>().GetPlayerSquad()!.Roster.Select(entry => entry.FootballerData!.CardData).ToList();
        (Own, Rival) = (Card(eleven[^1], "own", "LEGENDARY", attack: 40, defense: 25), Card(eleven[0], "rival", "RARE", attack: 20, defense: 30));
    }

    /// <summary>Attack 40, defence 25.</summary>
    public CardData Own { get; }

    /// <summary>Attack 20, defence 30.</summary>
    public CardData Rival { get; }

    public ShortMatchService Service => Get<ShortMatchService>();
    /// <summary>
    /// Null until Play has run, and replaced by each further Play.
    /// </summary>
    public ShortMatchExperienceView View { get; private set; } = null!;

    /// <summary>Signs in first. Neither squad has an active trait.</summary>
    public static async Task<HandedMatch> Begin(Journey player)
    {
        await player.SignIn();
        var match = new HandedMatch(player);
        var known = match.Get<PlayerManager>();
        ShortMatchExperienceConfig.Instance = await player.While(match.Get<ContentCatalogue>().LoadAsync<ShortMatchExperienceConfig>(ShortMatchExperienceConfig.Key));
        var opponent = new UserSquadById { SquadClubInfo = new() { Name = "Ironport Athletic" } };
        await player.While(match.Service.InitializeFtue(new("handed", known.GetUserDetails()!.Username, "<b>Mara</b>", "", "", opponent, [], [], []), CancellationToken.None));
        opponent.ClubCrest = Pictures.Crest("Ironport", "IA");
        // Clears what the squad brought along, so that only GiveBonuses adds to the stats a test
        // expects.
        known.GetPlayerSquad()!.Traits.ActiveTraits.Clear();
        match.Get<BarsService>().TopBarVisibility.Value = match.Get<BarsService>().TabBarVisibility.Value = false;
        return match;
    }

    public T Get<T>() where T : notnull => _scope.Resolve<T>();

    public async Task<T> Open<T>(EViewKey key) where T : VelmoraBaseView => (await _player.While(Get<IViewService>().ShowViewAsync<T>(key)))!;

    /// <summary>
    /// Each call counts up, so the order of calls sets id and time: the first moment is at 7, the
    /// third at 21. Card1 is the own card even when isHome is false.
    /// </summary>
    public Moment Moment(MatchEventType type, bool isHome = true, int intensity = 1) => new()
    {
        Id = ++_moments,
        Type = type,
        IsHome = isHome,
        Time = 7 * _moments,
        HomeIntensity = intensity,
        Card1 = Own,
        Card2 = Rival,
        Narrative = [$"A long ball finds {Own.Player.ShownName} …", "Never shown"],
    };

    /// <summary>For the own attack a trait of 6 points and a skill of 4, for the rival's defence a trait of 5.</summary>
    public void GiveBonuses()
    {
        // Card starts both cards at level 1; only the own one is raised. The skill goes into the
        // second slot, so the copied card must have at least two.
        Own.Level = 2;
        Own.SkillStats.Skills![1].ChosenSkill = new() { LocKeyName = "match-winner", Effects = [new() { Target = SkillTarget.FOOTBALLER, Value = 4 }] };
        Get<PlayerManager>().GetPlayerSquad()!.Traits.ActiveTraits.Add(new() { Id = AllForward });
        Get<PlayerManager>().GetOpponentSquad()!.Traits.ActiveTraits.Add(new() { Id = OldHeads });
    }

    /// <summary>Opens a first half with its scoreboard, and kicks off.</summary>
    public async Task Play(params Moment[] moments)
    {
        await _player.While(Get<IViewService>().DestroyViewAsync(EViewKey.MatchExperience));
        await Open<ViewScoreboard>(EViewKey.Scoreboard);
        View = await Open<ShortMatchExperienceView>(EViewKey.MatchExperience);
        // The scores are fixed, not added up: the first callback sets 1 to 0, the second 0 to 1,
        // whatever stood before.
        View.AddListeners(time => Service.UpdateScores(1, 0, time), time => Service.UpdateScores(0, 1, time));
        View.Reset();
        foreach (var moment in moments) View.AddEvent(moment);
        // Not awaited, so Play returns while the half is still running and the test can follow it
        // with Reach.
        Detached.Run(() => View.PlayHalfTimeSequence(isSecondHalfTime: false));
    }

    /// <summary>Plays the moments and the end of their half.</summary>
    public Task PlayHalf(params Moment[] moments) => Play([.. moments, Moment(MatchEventType.FirstHalfEnd)]);

    /// <summary>
    /// Call Play first, because the condition reads View.
    /// </summary>
    public Task Reach(ESequenceState state) => _player.Until(() => View.CurrentState == state, $"reach {state}");

    /// <summary>
    /// Going through JSON yields a separate card, so changing its stats leaves the squad's own card
    /// as it was.
    /// </summary>
    static CardData Card(CardData model, string id, string rarity, int attack, int defense)
    {
        var card = BackendJson.Read<CardData>(BackendJson.Write(model))!;
        (card.UserCardId, card.Rarity, card.Stats.Attack, card.Stats.Defense) = (id, rarity, attack, defense);
        card.Level = 1;
        return card;
    }
}
