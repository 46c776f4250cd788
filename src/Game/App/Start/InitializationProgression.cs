namespace Velmora.Game.App;

/// <summary>What the start has begun and the first game states wait for.</summary>
public sealed class InitializationProgression
{
    public Task ViewServiceInitTask { get; set; } = Task.CompletedTask;
    public Task PoolServiceInitTask { get; set; } = Task.CompletedTask;
}
