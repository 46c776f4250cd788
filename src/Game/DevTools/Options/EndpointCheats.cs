/*
 * Shows the server environment in use as a choice; choosing another sets it at once.
 */
using System.ComponentModel;
using Velmora.Game.Backend;

namespace Velmora.Game.DevTools;

public sealed class EndpointCheats(BackEndEndpointConfig endpoints)
{
    [Category("BE Endpoint")]
    public BackEndEndpointType Endpoint { get => endpoints.CurrentType; set => endpoints.SetCurrentEndpoint(value); }
}
