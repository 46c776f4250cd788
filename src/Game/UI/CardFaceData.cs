/*
 * Carries the values of one card to CardFace, which takes them over when the record becomes its
 * DataContext; a change therefore needs a new record.
 */
using Avalonia.Media;

namespace Velmora.Game;

/// <summary>What a card shows. <see cref="Rarity"/> picks the material, <see cref="Edition"/> the colour of its light.</summary>
public sealed record CardFaceData
{
    public required string Rarity { get; init; }
    public required string Name { get; init; }
    public required string Position { get; init; }
    public required int Rating { get; init; }
    public int Attack { get; init; }
    public int Defense { get; init; }
    public int Possession { get; init; }
    public int Pressing { get; init; }
    /// <summary>
    /// The number of filled marks, in a row that has five places.
    /// </summary>
    public int Level { get; init; } = 1;
    /// <summary>
    /// A share from 0 to 1: 0.5 draws half the ring, 180 degrees.
    /// </summary>
    public double Stamina { get; init; } = 1;
    public bool Injured { get; init; }
    public Color? Edition { get; init; }
    public IImage? Flag { get; init; }
    public IImage? Portrait { get; init; }
    public IReadOnlyList<Geometry> Skills { get; init; } = [];
    public IReadOnlyList<CardBadge> Badges { get; init; } = [];
}
