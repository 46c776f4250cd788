using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Events;

/// <summary>Rows that tell what the open swap asks for.</summary>
public sealed class SwapsRequirementsBreakdownPanel : StackPanel
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    SwapDataConfig? Swap => _swaps.CurrentSwapData is { } open ? _swaps.GetSwapData(open.Id) : null;

    /// <summary>All requirements, and "any card" where they leave room for one.</summary>
    /// <param name="checkMet">Each row tells how far the placed cards meet it.</param>
    public void SetupRequirements(bool checkMet)
    {
        ClearRequirements();
        foreach (var wanted in Swap?.SwapBaseRequirements ?? [])
        {
            var row = AddRow(wanted);
            if (checkMet) row.CheckIfRequirementsAreMet(wanted, _swaps.GetUserFootballersFromPlacedCards(Swap!.Swap.Id));
        }
        if (Swap?.HasFreePlaces != false) AddRow(null);
    }

    /// <summary>The requirements that one card counts towards, whatever its rating; those that it meets in full are marked.</summary>
    public void SetupRequirements(UserFootballer? footballer)
    {
        ClearRequirements();
        if (footballer == null) return;
        foreach (var wanted in Swap?.SwapBaseRequirements ?? [])
            if (wanted.Requirement.MeetRequirement(footballer, ignoreOVR: true)) AddRow(wanted).IsMet = wanted.Requirement.MeetRequirement(footballer);
    }

    SwapsRequirementInfo AddRow(SwapBaseRequirement? wanted)
    {
        var row = _instantiator.Instantiate<SwapsRequirementInfo>();
        Children.Add(row);
        row.Init(wanted);
        return row;
    }

    void ClearRequirements()
    {
        foreach (var row in Children.ToList()) row.Destroy();
    }
}
