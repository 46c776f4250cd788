namespace Velmora.Engine;

/// <summary>For wiring that needs the injected services.</summary>
public interface IInjected
{
    /// <summary>The services are there, in a control also those of its parts.</summary>
    void OnInjected();
}
