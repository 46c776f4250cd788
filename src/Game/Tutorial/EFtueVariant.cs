/*
 * Names the tutorial's variants; zero, an enum's unset value, means Default.
 */
namespace Velmora.Game.Tutorial;

public enum EFtueVariant
{
    Default = 0,
    A = 1,
    B = 2,
}
