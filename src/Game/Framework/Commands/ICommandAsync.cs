namespace Velmora.Game.Framework;

/// <summary>A piece of work that tells how far it is.</summary>
public interface ICommandAsync
{
    event Action<float>? OnProgressUpdated;

    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    Task ExecuteAsync(CancellationToken token);
}
