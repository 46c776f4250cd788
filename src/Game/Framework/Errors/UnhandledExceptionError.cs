/*
 * Wraps a plain exception as an error whose priority of -1 puts it ahead of errors with 0 or more.
 */
namespace Velmora.Game.Framework;

public sealed record UnhandledExceptionError(Exception Exception) : IError
{
    public int Priority => -1;
    public string Id => "UnhandledException";
    public string Message => Exception.Message;
}
