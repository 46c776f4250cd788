/*
 * Turns messages of the game into requests for fresh drill data. A trigger's type argument names
 * the message it waits for; Register subscribes to it, and each one that arrives publishes a
 * RequestDataUpdateEvent on the same bus. The message's content is not looked at, so nothing is
 * counted or judged here. Unregister ends the listening.
 */
using Velmora.Game.Account;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.TalentScout;

namespace Velmora.Game.Daily;

public readonly record struct AddFriendEvent;

public readonly record struct UpdateTalentScoutPointsEvent;

public readonly record struct VisitTalentScoutEvent;

/// <summary>The server counts. While a drill is on the day's list, its trigger asks for a fresh copy whenever something has happened that may have moved it.</summary>
public abstract class BaseObjectiveTrigger
{
    /// <summary>
    /// Empty, so that a trigger derived straight from this class, such as
    /// DrillsCompletionObjectiveTrigger, can be registered like the others and yet ask for nothing.
    /// </summary>
    public virtual void Register(Bus bus) { }

    public virtual void Unregister() { }
}

public abstract class ObjectiveTrigger<TMessage> : BaseObjectiveTrigger
{
    /// <summary>
    /// Filled again after Unregister has disposed it, so Register relies on Bag taking new
    /// subscriptions after Dispose.
    /// </summary>
    readonly Bag _subscriptions = new();

    public override void Register(Bus bus)
    {
        // Without this, a second Register would send two requests for one message.
        Unregister();
        Listen<TMessage>(bus);
    }

    public override void Unregister() => _subscriptions.Dispose();

    protected void Listen<T>(Bus bus) => bus.Subscribe<T>(_ => bus.Publish(new DailyDrillsService.RequestDataUpdateEvent())).AddTo(_subscriptions);
}

public sealed class ActiveTraitsObjectiveTrigger : ObjectiveTrigger<PlayerSquadUpdatedEvent>;
public sealed class AddFriendsObjectiveTrigger : ObjectiveTrigger<AddFriendEvent>;
public sealed class ChangeClubNameObjectiveTrigger : ObjectiveTrigger<UpdateClubInfoEvent>;
public sealed class ChangeUserNameObjectiveTrigger : ObjectiveTrigger<UsernameChangedEvent>;
public sealed class ClubLevelObjectiveTrigger : ObjectiveTrigger<ClubRankedUpAnalyticEvent>;
public sealed class DrillsCompletionObjectiveTrigger : BaseObjectiveTrigger;
public sealed class GiftedTalentObjectiveTrigger : ObjectiveTrigger<SendTalentScoutAsGiftEvent>;
public sealed class PlayedMatchesObjectiveTrigger : ObjectiveTrigger<MatchEndedAnalyticEvent>;
public sealed class PurchasedShopItemsObjectiveTrigger : ObjectiveTrigger<ShopItemPurchasedEvent>;
public sealed class ReachAverageOVRObjectiveTrigger : ObjectiveTrigger<PlayerSquadUpdatedEvent>;
public sealed class ScoreGoalsObjectiveTrigger : ObjectiveTrigger<MatchEndedAnalyticEvent>;
public sealed class SubstitutionObjectiveTrigger : ObjectiveTrigger<PlayerSquadUpdatedEvent>;
public sealed class TalentScoutPointsObjectiveTrigger : ObjectiveTrigger<UpdateTalentScoutPointsEvent>;
public sealed class VisitTalentScoutObjectiveTrigger : ObjectiveTrigger<VisitTalentScoutEvent>;
/// <summary>
/// Asks after a lost match too, as the message only says that one has ended.
/// </summary>
public sealed class WonMatchesObjectiveTrigger : ObjectiveTrigger<MatchEndedAnalyticEvent>;

/// <summary>Cards that are won or signed count as well as bought ones.</summary>
public sealed class PurchasedCardsObjectiveTrigger : ObjectiveTrigger<ShopItemPurchasedEvent>
{
    public override void Register(Bus bus)
    {
        // Has to come first, because it empties the bag; a subscription made before it would be
        // dropped at once.
        base.Register(bus);
        Listen<FootballersReceivedEvent>(bus);
    }
}
