using Avalonia.Controls;
using Velmora.Game.Backend;

namespace Velmora.Game.DevTools;

/// <summary>In the settings developers choose the server's environment. For players it stays empty.</summary>
public sealed class BackEndEndpointSelector : Decorator, IInjected
{
    [Inject] readonly BackEndEndpointConfig _endpoints = null!;

    public void OnInjected()
    {
        if (!AdminPanel.IsEnabled) return;
        var dropdown = new ChoiceField();
        dropdown.Offer(_endpoints.CurrentType, chosen => OnDropdownValueChanged((int)(BackEndEndpointType)chosen));
        Child = dropdown;
    }

    void OnDropdownValueChanged(int index) => _endpoints.SetCurrentEndpoint((BackEndEndpointType)index);
}
