using Avalonia.Controls;

namespace Velmora.Game;

public sealed class VelmoraSceneObjectInstantiator(VelmoraContextHandler context) : ISceneObjectInstantiator
{
    public Control Instantiate(Template template) => context.Current.InjectTree(template.Create());
}
