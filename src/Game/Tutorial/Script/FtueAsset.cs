namespace Velmora.Game.Tutorial;

/// <summary>The tutorial's script. Its objects are the ones that run.</summary>
public sealed class FtueAsset
{
    /// <summary>The classic tutorial: one step after the other.</summary>
    public FtueComponent[] Components { get; init; } = [];

    /// <summary>Steps that begin when something happens.</summary>
    public BaseFtueDynamicTrigger[] Triggers { get; init; } = [];

    /// <summary>Every step and every action, each owner before its own.</summary>
    public IEnumerable<IFtueNode> Nodes => Components.Concat(Triggers.Select(trigger => trigger.Component))
        .SelectMany(component => component.Action.Tree.Prepend<IFtueNode>(component));

    /// <summary>The steps and actions that are about this thing on a screen.</summary>
    public SerializableGuid[] GuidsOf(EFtueTarget target) => [.. Nodes.Where(node => node.Target.Contains(target)).Select(node => node.Guid)];
}

/// <summary>A step or an action.</summary>
public interface IFtueNode : ISerializableGuid
{
    /// <summary>The things on the screens that answer to its start.</summary>
    EFtueTarget[] Target { get; }
}
