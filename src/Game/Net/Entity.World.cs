/*
 * Moves an entity in and out of the world and tells its own hooks and the outside listeners of it.
 * The flag inWorld governs the rest: it is set before anything is announced, and position and
 * direction events go out only while it holds. moveTo and turnTo store the new value first and
 * then call the overridable setters with the old one.
 */
using System.Numerics;

namespace Velmora.Game.Net;

/// <summary>An entity's place in a world. The game's own entities have none.</summary>
public abstract partial class Entity
{
    public virtual void onEnterWorld()
    {
    }

    public virtual void onLeaveWorld()
    {
    }

    public virtual void enterSpace()
    {
        // Must come first, because set_position and set_direction below stay silent while it is
        // false.
        inWorld = true;
        Event.fireOut(ClientEvents.onEnterSpace, this);
        onEnterSpace();
        // Nothing has moved: the current place is passed as the old one so that listeners get a
        // starting point.
        set_position(position);
        set_direction(direction);
    }

    public virtual void onEnterSpace()
    {
    }

    public virtual void leaveSpace()
    {
        inWorld = false;
        onLeaveSpace();
        Event.fireOut(ClientEvents.onLeaveSpace, this);
    }

    public virtual void onLeaveSpace()
    {
    }

    /// <summary>The entity has moved; the old place is given.</summary>
    public virtual void set_position(object? old)
    {
        if (inWorld)
        {
            Event.fireOut(ClientEvents.set_position, this);
        }
    }

    public virtual void onUpdateVolatileData()
    {
    }

    public virtual void set_direction(object? old)
    {
        if (inWorld)
        {
            Event.fireOut(ClientEvents.set_direction, this);
        }
    }

    public virtual void onControlled(bool isControlled_)
    {
    }

    /// <summary>Calls a method of the entity's part in the world, as <see cref="baseCall"/> does of its base part.</summary>
    public void cellCall(string methodname, params object?[] arguments)
    {
        // Described logs an unknown method or a wrong argument count and gives null, so nothing is
        // sent; an argument of the wrong type throws in Call.
        if (Described(cellEntityCall, module => module.cell_methods, "cell", methodname, arguments) is { } method)
        {
            Call(cellEntityCall!, method, arguments);
        }
    }

    internal void enterWorld()
    {
        inWorld = true;
        onEnterWorld();
        Event.fireOut(ClientEvents.onEnterWorld, this);
        // Runs with inWorld already true, so it announces the cell properties that are due and
        // passes over the base ones.
        callPropertysSetMethods();
    }

    internal void leaveWorld()
    {
        // Makes a second call harmless: hook and event run once for each stay.
        if (inWorld)
        {
            inWorld = false;
            onLeaveWorld();
            Event.fireOut(ClientEvents.onLeaveWorld, this);
        }
    }

    internal void moveTo(Vector3 place)
    {
        var old = position;
        position = place;
        // The same place again raises nothing.
        if (old != place)
        {
            set_position(old);
        }
    }

    internal void turnTo(Vector3 way)
    {
        var old = direction;
        direction = way;
        if (old != way)
        {
            set_direction(old);
        }
    }
}
