/*
 * OnCreated looks up the picture's property by name, ignoring case, and OnUpdate copies the
 * animated value into it whenever that value has changed.
 */
using System.Reflection;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>Hands a value that an animation moves to a named property of the picture's look, and a tint with it.</summary>
public sealed class MaterialValueSetter : Behaviour
{
    private string nameValue = "";
    private float previousValue;
    private Picture? _material;
    private PropertyInfo? _property;

    public float value { get; set; }

    public SKColor color { get; set; } = SKColors.White;

    protected override void OnCreated()
    {
        _material = Object.Get<Picture>();
        _property = typeof(Picture).GetProperty(nameValue, BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase);
        // Catches both a missing property and one of another type; clearing it keeps SetValue from
        // throwing on a mismatch.
        if (_property?.PropertyType != typeof(float))
        {
            Log.Error($"{this}: a picture has no number \"{nameValue}\"; only the colour changes.");
            _property = null;
        }
    }

    protected override void OnUpdate()
    {
        // A new colour is handed over only together with a changed value.
        if (value != previousValue && _material is not null)
        {
            previousValue = value;
            _property?.SetValue(_material, value);
            _material.Color = color;
        }
    }
}
