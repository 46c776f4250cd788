namespace Velmora.Engine;

/// <summary>A service of an object that the container doesn't make: <c>[Inject] readonly Bus _bus = null!;</c></summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class InjectAttribute : Attribute;
