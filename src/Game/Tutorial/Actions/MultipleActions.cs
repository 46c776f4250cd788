namespace Velmora.Game.Tutorial;

/// <summary>One action after the other. The next begins at the tick after the last one's end, never inside its call.</summary>
public sealed class MultipleActions : BaseFtueAction
{
    int _currentActionIndex;
    bool _goToNextAction;

    public required BaseFtueAction[] Actions { get; init; }

    protected override IEnumerable<BaseFtueAction> Children => Actions;

    public override void Initialize(Action completed, Action failed)
    {
        base.Initialize(completed, failed);
        foreach (var action in Actions) Scope.Inject(action).Initialize(CompleteAction, Fail);
    }

    protected override void StartInternal() => StartAt(0);

    protected override void TickInternal()
    {
        if (!_goToNextAction) Actions[_currentActionIndex].Tick();
        else if (_currentActionIndex + 1 == Actions.Length) Complete();
        else StartAt(_currentActionIndex + 1);
    }

    void CompleteAction()
    {
        _goToNextAction = true;
        // a game that rests ticks seldom
        Run(Frames.Next);
    }

    void StartAt(int index)
    {
        (_currentActionIndex, _goToNextAction) = (index, false);
        Actions[index].Start();
    }
}
