namespace Velmora.Game.Framework;

public interface IErrorHandler
{
    /// <summary>True when this handler has dealt with the error; false lets the next one try.</summary>
    Task<bool> TryHandleErrorAsync(IError error);
}
