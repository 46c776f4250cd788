namespace Velmora.Server.Changes;

/// <summary>Hears what rules announce, inside their transaction. The class is found by itself, and may listen for several things.</summary>
/// <typeparam name="T">A record that stands beside the rule that announces it.</typeparam>
interface IListener<in T>
{
    void Hear(Transaction transaction, T activity);
}
