/*
 * Queues new traits and plays them one after another over the pitch. StartSequence fills the queue
 * and starts RevealAll unless a run is under way; RevealAll waits for the pitch, blocks input and
 * empties the queue through RevealTrait. GetCard must be set beforehand, as its default finds no
 * card and nothing would light up.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The first of some new traits is about to be shown.</summary>
public readonly record struct TraitRevealStarted;

/// <summary>Shows newly discovered traits one by one: first the cards that bring a trait out, then the trait. Nothing can be pressed meanwhile.</summary>
public sealed class SquadViewTraitRevealSequenceController : Panel
{
    const double SecondsBetweenCards = 0.05, SecondsAfterCards = 1;

    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly TraitRevealComponent _reveal = new();
    readonly ParticleLayer _sparks = new() { IsHitTestVisible = false };
    readonly Queue<Trait> _traitsToReveal = [];

    /// <summary>
    /// Later children are drawn on top, so the reveal covers the sparks.
    /// </summary>
    public SquadViewTraitRevealSequenceController() => Children.AddRange([_sparks, _reveal]);

    /// <summary>Finds a footballer's card on the pitch.</summary>
    public Func<string, ICardComponent?> GetCard { get; set; } = _ => null;

    public bool IsRevealing { get; private set; }

    /// <summary>Traits that come while others are shown follow them.</summary>
    /// <param name="allActiveTraits">They tell best which cards bring a trait out.</param>
    public void StartSequence(IEnumerable<Trait> newTraits, IReadOnlyList<Trait> allActiveTraits)
    {
        // The entry from the active traits wins because its footballer ids decide which cards
        // light up; without a match the new trait itself is queued.
        foreach (var trait in newTraits) _traitsToReveal.Enqueue(allActiveTraits.FirstOrDefault(active => active.Id == trait.Id) ?? trait);
        if (_traitsToReveal.Count > 0 && !IsRevealing) Detached.Run(() => RevealAll(this.LifetimeToken()));
    }

    async Task RevealAll(CancellationToken token)
    {
        // Set before the first await, so a StartSequence call during the wait for the pitch only
        // adds to the queue and starts no second run.
        IsRevealing = true;
        if (!IsPitchShown()) await _frames.Until(IsPitchShown, token);
        // Taken after the wait, since the player may need input to get back to the pitch; released
        // when the method ends, even by cancellation.
        using var block = _input.Block();
        try
        {
            _bus.Publish(new TraitRevealStarted());
            while (_traitsToReveal.TryDequeue(out var trait)) await RevealTrait(trait, token);
        }
        finally
        {
            IsRevealing = false;
        }
    }

    bool IsPitchShown() => _squadState.SquadScreenState == ESquadScreenState.Pitch;

    async Task RevealTrait(Trait trait, CancellationToken token)
    {
        if (!_squadService.TryGetTraitConfig(trait.Id, out var config))
        {
            TinyLog.Error($"{GetType().Name}::RevealTrait - Unable to find trait config with id {trait.Id}");
            return;
        }
        _sounds.Post("AUE_UI_SUBS_TRAITS_CHEMISTRY_ACTIVATED");
        // The pause also runs for a footballer without a card. With 11 ids the trait appears after
        // 11 × 0.05 + 1 = 1.55 seconds.
        foreach (var id in trait.ActivationFactors.FootballerIds)
        {
            if (GetCard(id) is { } card) Light(card);
            await _frames.Delay(SecondsBetweenCards, token);
        }
        await _frames.Delay(SecondsAfterCards, token);
        await _reveal.PlayAnimation(config, _bars.TopBarTraitsButtonGO, token);
        foreach (var id in trait.ActivationFactors.FootballerIds) GetCard(id)?.SetReveal(false);
    }

    void Light(ICardComponent card)
    {
        card.SetReveal(true);
        // The card's centre is translated into the spark layer's coordinates; without a common
        // visual root the result is null and the card lights up without sparks.
        if (card.SceneObject.TranslatePoint(new Rect(card.SceneObject.Bounds.Size).Center, _sparks) is { } middle) _sparks.Play(Bursts.Sparks, middle);
    }
}
