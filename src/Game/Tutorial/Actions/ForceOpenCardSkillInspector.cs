/*
 * Opens the skill inspector for the current card if the card inspector view is found, and
 * completes either way.
 */
using Velmora.Game.Cards;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class ForceOpenCardSkillInspector : BaseFtueAction
{
    protected override void StartInternal()
    {
        if (Views.TryGetView<CardInspectorView>(EViewKey.CardInspector, out var inspector)) inspector.ForceOpenCurrentCardSkillInspector();
        Complete();
    }
}
