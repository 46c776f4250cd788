/*
 * Keeps the progress that a derived command sets and passes each value on to listeners.
 */
namespace Velmora.Game.Framework;

public abstract class BaseCommandAsync : ICommandAsync
{
    public event Action<float>? OnProgressUpdated;

    public float Progress
    {
        get;
        protected set
        {
            // Stored first, so a listener that reads Progress sees the new value.
            field = value;
            OnProgressUpdated?.Invoke(value);
        }
    }

    public abstract Task ExecuteAsync(CancellationToken token);
}
