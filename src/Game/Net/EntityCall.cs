namespace Velmora.Game.Net;

public enum ENTITYCALL_TYPE
{
    ENTITYCALL_TYPE_CELL = 0,
    ENTITYCALL_TYPE_BASE = 1,
}

/// <summary>The mailbox through which calls leave for an entity's part on the server.</summary>
public class EntityCall
{
    public int id;
    public string className = "";
    public ENTITYCALL_TYPE type = ENTITYCALL_TYPE.ENTITYCALL_TYPE_CELL;
    public Bundle? bundle;
    private readonly NetworkInterface? networkInterface_ = EntityNetApp.app?.networkInterface();

    public virtual void __init__()
    {
    }

    public bool isBase() => type == ENTITYCALL_TYPE.ENTITYCALL_TYPE_BASE;

    public bool isCell() => type == ENTITYCALL_TYPE.ENTITYCALL_TYPE_CELL;

    public Bundle newCall()
    {
        bundle ??= Bundle.createObject();
        bundle.newMessage(Message.messages[isBase() ? "Entity_onRemoteMethodCall" : "Baseapp_onRemoteCallCellMethodFromClient"]);
        bundle.writeInt32(id);
        return bundle;
    }

    public void sendCall(Bundle? inbundle)
    {
        var call = inbundle ?? bundle;
        if (call == bundle)
        {
            bundle = null;
        }

        call?.send(networkInterface_);
    }

    /// <summary>Forgets a call that cannot be finished, so that nothing of it goes out with the next one.</summary>
    public void dropCall()
    {
        bundle?.reclaimObject();
        bundle = null;
    }
}
