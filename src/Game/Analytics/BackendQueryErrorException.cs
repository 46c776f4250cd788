using Velmora.Game.Backend;

namespace Velmora.Game.Analytics;

/// <summary>A failed request, as the crash reporter takes it. It is never thrown.</summary>
public sealed class BackendQueryErrorException(BackendQueryErrorEvent error) : Exception
{
    public BackendQueryErrorEvent BackendQueryErrorEvent => error;

    public override string Message => $"{error.RequestType}: {error.RequestError}";
}
