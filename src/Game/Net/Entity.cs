using System.Collections;
using System.Numerics;

namespace Velmora.Game.Net;

/// <summary>
/// Base of every object the server drives. Its properties change, and its public methods "set_" + property name and
/// those the server calls by name run, on the main thread only, in the order the server sent them.
/// </summary>
public abstract partial class Entity
{
    public Vector3 _entityLastLocalPos;
    public Vector3 _entityLastLocalDir;
    public int id;
    public string className = "";
    public Vector3 position;
    public Vector3 direction;
    public float velocity;
    public bool isOnGround = true;
    public object? renderObj;
    public EntityCall? baseEntityCall;
    public EntityCall? cellEntityCall;
    public bool inWorld;
    public bool isControlled;
    public bool inited;
    public readonly Dictionary<string, Property> defpropertys_ = [];
    public readonly Dictionary<ushort, Property> iddefpropertys_ = [];

    /// <summary>The session is over: what is still on its way to this entity is of no use.</summary>
    internal volatile bool dropped;

    protected Entity()
    {
        if (!EntityDef.moduledefs.TryGetValue(GetType().Name, out var module))
        {
            return;
        }

        foreach (var property in module.propertys.Values)
        {
            var own = property.Copy();
            defpropertys_[own.name] = own;
            iddefpropertys_[own.properUtype] = own;
        }
    }

    public static void clear()
    {
    }

    public virtual void onDestroy()
    {
    }

    public virtual void __init__()
    {
    }

    /// <summary>Announces every current value, as if each had just arrived.</summary>
    public virtual void callPropertysSetMethods()
    {
        foreach (var property in iddefpropertys_.Values)
        {
            var due = property.isBase()
                ? inited && !inWorld
                : inWorld && (!property.isOwnerOnly() || isPlayer());
            if (!due)
            {
                continue;
            }

            try
            {
                property.setmethod?.Invoke(this, property.val);
            }
            catch (Exception e)
            {
                // One bad value must not keep the others from the player.
                Dbg.ERROR_MSG($"{className}: set_{property.name} failed, the others go on\n{e}");
            }
        }
    }

    public bool isPlayer() => id == EntityNetApp.app?.entity_id;

    public object? getDefinedProperty(string name) => defpropertys_.GetValueOrDefault(name)?.val;

    /// <summary>A list property's items; empty while the server has sent none, whose default is not a list.</summary>
    public IReadOnlyList<object?> getDefinedList(string name) => getDefinedProperty(name) switch
    {
        IReadOnlyList<object?> items => items,
        IList { Count: 0 } => [],
        var other => throw new InvalidCastException($"{className}.{name} is {other?.GetType().Name ?? "nothing"}, not a list"),
    };

    public void setDefinedProperty(string name, object? val) => defpropertys_[name].val = val;

    public object? getDefinedPropertyByUType(ushort utype) => iddefpropertys_.GetValueOrDefault(utype)?.val;

    public void setDefinedPropertyByUType(ushort utype, object? val) => iddefpropertys_[utype].val = val;

    public void addDefinedProperty(string name, object? v)
    {
        var property = new Property { name = name, val = v };
        defpropertys_[name] = property;
        iddefpropertys_.TryAdd(0, property);
    }

    /// <summary>
    /// Calls a method of the entity's base part. What the definitions do not know is logged and not sent; an
    /// argument of the wrong kind raises an <see cref="ArgumentException"/>.
    /// </summary>
    public void baseCall(string methodname, params object?[] arguments)
    {
        var currserver = EntityNetApp.app?.currserver;
        if (currserver is null or "loginapp")
        {
            Dbg.ERROR_MSG($"{className}::baseCall({methodname}), currserver=!{currserver}");
            return;
        }

        if (Described(baseEntityCall, module => module.base_methods, "base", methodname, arguments) is { } method)
        {
            Call(baseEntityCall!, method, arguments);
        }
    }

    /// <summary>A new value has arrived; the setter gets the old one.</summary>
    internal void update(Property described, object? value)
    {
        if (!iddefpropertys_.TryGetValue(described.properUtype, out var own))
        {
            return;
        }

        var old = own.val;
        own.val = value;
        if (own.isBase() ? inited : inWorld)
        {
            own.setmethod?.Invoke(this, old);
        }
    }

    internal void enter()
    {
        __init__();
        inited = true;
        if (EntityNetApp.app is { } app && app.getInitArgs().isOnInitCallPropertysSetMethods)
        {
            callPropertysSetMethods();
        }
    }

    private Method? Described(
        EntityCall? mailbox, Func<ScriptModule, Dictionary<string, Method>> part, string side, string methodname, object?[] arguments)
    {
        if (!EntityDef.moduledefs.TryGetValue(className, out var module) || mailbox is null)
        {
            Dbg.ERROR_MSG($"entity::{side}Call:  entity-module({className}) error, can not find from EntityDef.moduledefs");
            return null;
        }

        if (!part(module).TryGetValue(methodname, out var method))
        {
            Dbg.ERROR_MSG($"{className}::{side}Call({methodname}), not found method!");
            return null;
        }

        if (arguments.Length != method.args.Length)
        {
            Dbg.ERROR_MSG(
                $"{className}::{side}Call({methodname}): args({arguments.Length}!= {method.args.Length}) size is error!");
            return null;
        }

        return method;
    }

    private static void Call(EntityCall mailbox, Method method, object?[] arguments)
    {
        for (var i = 0; i < arguments.Length; i++)
        {
            if (method.args[i] is not { } type || !type.isSameType(arguments[i]))
            {
                throw new ArgumentException($"arg{i}: {method.args[i]?.GetType().Name}");
            }
        }

        lock (mailbox)
        {
            try
            {
                var bundle = mailbox.newCall();
                bundle.writeUint16(method.methodUtype);
                for (var i = 0; i < arguments.Length; i++)
                {
                    method.args[i]!.addToStream(bundle, arguments[i]);
                }
            }
            catch
            {
                mailbox.dropCall();
                throw;
            }

            mailbox.sendCall(null);
        }
    }
}
