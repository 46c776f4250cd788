using System.ComponentModel;

namespace Velmora.Game.DevTools;

/// <summary>Gives the crash reports something to report.</summary>
public sealed class CrashCheat
{
    [Category("Crash")]
    public void CrashApplication() => throw new ApplicationException("test exception please ignore");

    [Category("Crash")]
    public void CrashNullRef() => throw new NullReferenceException();
}
