/*
 * Puts reported exceptions and errors into one list, in order of arrival.
 */
namespace Velmora.Tests;

/// <summary>Keeps what is reported.</summary>
public sealed class ErrorList : List<object>, IApplicationErrorService
{
    public void Report(Exception exception) => Add(exception);

    public void Report(IError error) => Add(error);
}
