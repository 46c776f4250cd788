/*
 * Runs tutorial actions on a real Bus and compares what they do as one line of text. The log
 * collects the blocker events, the guid of each started action, the answers of requirements and
 * the final "done" or "failed", so order counts as much as content. Start wires an action up and
 * sets it going; after that only Tick or a published bool moves it on. Now, Asks and Is are the
 * smallest actions and requirement that show this.
 */
using Autofac;

namespace Velmora.Tests;

public sealed class FtueActionTests : IDisposable
{
    /// <summary>
    /// Only the name is made here. Dispose may delete it whether or not a marker was ever written,
    /// as File.Delete accepts a missing file.
    /// </summary>
    readonly string _file = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
    readonly List<string> _log = [];
    readonly Bus _bus = new();
    readonly FtueMarkers _markers;

    public FtueActionTests()
    {
        _markers = new(new(), new(_file), clientState: null!);
        _bus.Subscribe<BlockInputEvent>(block => _log.Add(block.Value ? "block" : "free"));
        _bus.Subscribe<FtueActionStarted>(started => _log.Add($"{started.Guid}"));
    }

    string Log => string.Join(' ', _log);

    public void Dispose() => File.Delete(_file);

    /// <summary>
    /// The sequence reports itself as 0 and starts its first child within Start. Each tick then
    /// starts one more child, the third tick finishes, and the fourth must do nothing.
    /// </summary>
    [Fact]
    public void A_sequence_takes_one_child_at_a_tick_and_each_sets_the_blocker()
    {
        var sequence = Start(new MultipleActions { Actions = [new Now { Guid = new(1), BlockInput = true }, new Now { Guid = new(2) }, new Now { Guid = new(3) }] });
        for (var tick = 0; tick < 4; tick++)
        {
            _log.Add("|");
            sequence.Tick();
        }
        Assert.Equal("free 0 block 1 | free 2 | free 3 | done |", Log);
    }

    [Fact]
    public void An_action_whose_requirement_is_unmet_completes_unseen_and_leaves_its_marker()
    {
        // Asks would wait for a bool if it began. That "done" comes without one, and without
        // "free" or an id, shows that it was skipped.
        Start(new Asks { Guid = new(-4), SaveGuidWhenCompleted = true, Requirement = new Is(false, _log) });
        Assert.Equal(("no done", true), (Log, _markers.IsStored(new(-4))));
    }

    /// <summary>
    /// The second requirement is not asked after a no. The success branch is a sequence, so it
    /// needs the tick to finish, while Now in the failure branch is done within Start.
    /// </summary>
    [Theory]
    [InlineData(true, "free 0 yes yes free 0 free 1 done")]
    [InlineData(false, "free 0 no free 2 done")]
    public void A_choice_asks_up_to_the_first_no_and_ticks_its_branch(bool isMet, string log)
    {
        Start(new IfAction
        {
            Requirements = [new Is(isMet, _log), new Is(true, _log)],
            SuccessAction = new MultipleActions { Actions = [new Now { Guid = new(1) }] },
            FailureAction = new Now { Guid = new(2) },
        }).Tick();
        Assert.Equal(log, Log);
    }

    [Fact]
    public void An_action_hears_only_while_it_runs_and_after_a_failure_all_begins_anew()
    {
        var sequence = Start(new MultipleActions { Actions = [new Now { Guid = new(1) }, new Asks { Guid = new(2), SaveGuidWhenCompleted = true }] });
        // Nobody listens yet, as Asks only starts at the next tick. The true that follows the
        // false must also go unheard, since the failure has ended the listening.
        _bus.Publish(true);
        sequence.Tick();
        _bus.Publish(false);
        _bus.Publish(true);
        sequence.Tick();
        Assert.Equal(("free 0 free 1 free 2 failed", false), (Log, _markers.IsStored(new(2))));

        _log.Clear();
        sequence.Start();
        sequence.Tick();
        // Stopping ends the listening too: the true after it brings neither "done" nor a marker.
        sequence.Stop();
        _bus.Publish(true);
        sequence.Tick();
        Assert.Equal(("free 0 free 1 free 2", false), (Log, _markers.IsStored(new(2))));
    }

    BaseFtueAction Start(BaseFtueAction action)
    {
        var builder = new ContainerBuilder();
        builder.RegisterInstance(_bus);
        builder.RegisterInstance(_markers);
        builder.RegisterInstance(new Frames(TimeProvider.System));
        builder.RegisterInstance<IViewService>(new VelmoraViewService(null!, null!, null!, null!));
        // The services and the two callbacks must be in place before Start, because an action such
        // as Now completes inside it.
        builder.Build().Inject(action).Initialize(() => _log.Add("done"), () => _log.Add("failed"));
        action.Start();
        return action;
    }

    /// <summary>
    /// Completes before Start returns, which shows what a parent does with a child that takes no
    /// time.
    /// </summary>
    sealed class Now : BaseFtueAction
    {
        protected override void StartInternal() => Complete();
    }

    sealed class Asks : BaseFtueAction
    {
        /// <summary>
        /// The cast gives the conditional a type, so that either method can be picked and called in
        /// one expression.
        /// </summary>
        protected override void StartInternal() => Listen<bool>(isGood => (isGood ? Complete : (Action)Fail)());
    }

    /// <summary>
    /// Writes down each time it is asked, so the log shows which requirements were looked at and in
    /// what order.
    /// </summary>
    sealed class Is(bool isMet, List<string> log) : FtueRequirement
    {
        public override bool IsMet()
        {
            log.Add(isMet ? "yes" : "no");
            return isMet;
        }
    }
}
