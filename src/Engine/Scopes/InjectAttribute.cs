namespace Velmora.Engine;

/// <summary>A service of an object that the container doesn't make: <c>[Inject] readonly Bus _bus = null!;</c>. A property takes it as <c>[field: Inject]</c>.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;
