/*
 * Chooses an opening sequence by the number of cards and its look by the pack's key, and keeps it
 * as the child of Container, from where Sequence reads it. Initialize has to finish before
 * PlaySequence, which otherwise completes at once. Clicks reach the sequence through OnTouched,
 * drags through OnMoved as a share of WholePull.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Rewards;

/// <summary>Picks the sequence for a pack, and hands the player's presses and pulls on to it. Without a sequence there is nothing to play.</summary>
public partial class PackOpeningSequencePlayer : UserControl
{
    /// <summary>The way of the pointer that tears a pack from end to end.</summary>
    const double WholePull = 800;

    [Inject] readonly IAssetProvider _assets = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly PlayerManager _player = null!;

    /// <summary>
    /// Where the press began, in this control's coordinates; null unless the pack could be pulled
    /// at that moment.
    /// </summary>
    Point? _grip;

    /// <summary>Letting go of a pack that the pull has torn open is no further press.</summary>
    bool _hasTorn;

    public PackOpeningSequencePlayer()
    {
        InitializeComponent();
        TapArea.Click += (_, _) => OnTouched();
        // Tunnelling brings the press here before TapArea can handle it.
        AddHandler(PointerPressedEvent, (_, e) => _grip = Sequence?.CanPull == true ? e.GetPosition(this) : null, RoutingStrategies.Tunnel);
        AddHandler(PointerMovedEvent, OnMoved, RoutingStrategies.Tunnel);
        // TapArea raises its click while it handles the release, before the event bubbles up to
        // here, so OnTouched still sees _hasTorn. The release arrives already handled, hence
        // handledEventsToo.
        AddHandler(PointerReleasedEvent, (_, _) => (_grip, _hasTorn) = (null, false), RoutingStrategies.Bubble, handledEventsToo: true);
    }

    public PackOpeningSequence? Sequence => Container.Child as PackOpeningSequence;

    public async Task Initialize(RewardData rewardData)
    {
        var packs = RewardUtils.PacksEditionConfig;
        if (!packs.TryGetPackOpening(rewardData.CardPackCards.Count, out var key))
            Complain($"Cannot find pack opening sequence in reward config for card count: {rewardData.CardPackCards.Count}");
        else if (!packs.TryGetPacksMaterials(rewardData.CardPackKey, out var visuals))
            Complain($"Cannot find pack opening materials in reward config for card pack: {rewardData.CardPackKey}");
        else if (await _assets.GetAsync<Template>(key) is not { } template || _instantiator.Instantiate(template) is not PackOpeningSequence sequence)
            Complain($"Cannot instantiate the pack opening sequence: {key}");
        else
        {
            Container.Child = sequence;
            if (!_player.GetFtueCompletionStatus()) Hand.StartPackPointer();
            sequence.Initialize(visuals);
        }
    }

    public Task PlaySequence(RewardData rewardData, bool showCollectionIcon = true) =>
        this.IsAlive() && Sequence != null ? Sequence.PlaySequence(rewardData, showCollectionIcon) : Task.CompletedTask;

    public void OnTouched()
    {
        if (Sequence == null) Complain("OnTouched pack opening sequence does not exist: ");
        else if (!_hasTorn) Sequence.OnTouched();
    }

    void OnMoved(object? sender, PointerEventArgs e)
    {
        if (_grip is not { } grip || Sequence is not { CanPull: true } sequence) return;
        // The straight distance from the grip counts, in whatever direction: 200 units give a
        // share of 0.25, and beyond 800 it exceeds 1.
        sequence.OnPulled(Point.Distance(grip, e.GetPosition(this)) / WholePull);
        // Read after OnPulled, which can end CanPull. From then on the guard above returns early,
        // so the flag stands until the release.
        _hasTorn = !sequence.CanPull;
    }

    static void Complain(string text) => TinyLog.Error("PackOpeningSequencePlayer:: " + text);
}
