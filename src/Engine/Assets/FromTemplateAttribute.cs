namespace Velmora.Engine;

/// <summary>
/// Marks a behaviour's field that every template has to fill; <see cref="Template.Check"/> reports one that forgets it.
/// What a template may leave out is nullable instead.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute;
