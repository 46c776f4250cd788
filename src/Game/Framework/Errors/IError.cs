namespace Velmora.Game.Framework;

/// <summary>A failure that the error service offers to its handlers: the lowest priority value first.</summary>
public interface IError
{
    int Priority { get; }
    string Id { get; }
    string Message { get; }
}
