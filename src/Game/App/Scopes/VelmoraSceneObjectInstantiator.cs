/*
 * Builds a control from its template, then injects its tree from the scope current at that call.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

public sealed class VelmoraSceneObjectInstantiator(VelmoraContextHandler context) : ISceneObjectInstantiator
{
    public Control Instantiate(Template template) => context.Current.InjectTree(template.Create());
}
