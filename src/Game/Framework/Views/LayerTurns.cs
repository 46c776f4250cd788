namespace Velmora.Game.Framework;

/// <summary>
/// Lets the calls for one layer run one after the other. A call that is made from inside another one for the same layer, such as a closing view
/// that shows the next one, runs at once, since it would wait for itself.
/// </summary>
sealed class LayerTurns
{
    readonly Dictionary<EViewLayer, Turn> _newest = [];
    readonly AsyncLocal<Turn?> _current = new();

    public async Task Run(EViewLayer layer, Func<Task> call)
    {
        if (_current.Value?.IsInside(layer) == true)
        {
            await call();
            return;
        }
        var turn = new Turn(layer, _current.Value);
        var previous = _newest.GetValueOrDefault(layer);
        _newest[layer] = turn;
        if (previous != null) await previous.End;
        _current.Value = turn;
        try
        {
            await call();
        }
        finally
        {
            turn.Finish();
        }
    }

    sealed class Turn(EViewLayer layer, Turn? outer)
    {
        readonly TaskCompletionSource _end = new();

        public Task End => _end.Task;

        public bool IsInside(EViewLayer wanted) => (layer == wanted && !_end.Task.IsCompleted) || outer?.IsInside(wanted) == true;

        public void Finish() => _end.SetResult();
    }
}
