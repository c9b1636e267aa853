/*
 * Sends the account requests and takes in their answers. Creating an account and resetting a
 * password need the login app first: their values wait in fields until StartFlow sends the message
 * that fits the current state. Binding an address and changing a password are sent directly, with
 * the entity id that Client_onCreatedProxies stored. The result codes go to Report, which only
 * logs them; account creation also fires an event.
 */
namespace Velmora.Game.Net;

/// <summary>Flows for accounts with a name and an address of their own. The game starts none of them.</summary>
public partial class EntityNetApp
{
    public void createAccount(string user, string passwd, byte[] datas)
    {
        username = user;
        password = passwd;
        _clientdatas = datas;
        ConnectLoginapp("createAccount", "createAccount_loginapp()");
    }

    public void resetPassword(string user)
    {
        username = user;
        ConnectLoginapp("resetpassword", "resetpassword_loginapp()");
    }

    public void bindAccountEmail(string emailAddress) => Send("Baseapp_reqAccountBindEmail", bundle =>
    {
        bundle.writeInt32(entity_id);
        bundle.writeString(password);
        bundle.writeString(emailAddress);
    });

    public void newPassword(string oldPassword, string passwd) => Send("Baseapp_reqAccountNewPassword", bundle =>
    {
        bundle.writeInt32(entity_id);
        bundle.writeString(oldPassword);
        bundle.writeString(passwd);
    });

    /// <summary>
    /// The event is fired for failures too, so a listener has to look at retcode itself.
    /// </summary>
    public void Client_onCreateAccountResult(MemoryStream stream)
    {
        var retcode = stream.readUint16();
        var datas = stream.readBlob();
        Report("createAccount", retcode);
        Event.fireOut(Events.ENTITYNET_onCreateAccountResult, retcode, datas);
    }

    public void Client_onReqAccountResetPasswordCB(ushort failcode) => Report("resetPassword", failcode);

    public void Client_onReqAccountBindEmailCB(ushort failcode) => Report("bindAccountEmail", failcode);

    public void Client_onReqAccountNewPasswordCB(ushort failcode) => Report("newPassword", failcode);

    /// <summary>
    /// C# evaluates arguments from left to right, so this list is also the order in which the
    /// fields are read; moving one would misread the others.
    /// </summary>
    public void Client_onImportClientSDK(MemoryStream stream) => Event.fireIn(
        ClientEvents.onImportClientSDK, stream.readInt32(), stream.readString(), stream.readInt32(), stream.readBlob());

    private static void Report(string flow, ushort code)
    {
        if (code == 0)
        {
            Dbg.DEBUG_MSG($"EntityNet::{flow}: is successfully!");
        }
        else
        {
            Dbg.ERROR_MSG($"EntityNet::{flow}: is failed! code={code}");
        }
    }

    /// <summary>The login app is ready for what the connection was made for.</summary>
    private void StartFlow()
    {
        // A state without a case sends nothing. The strings have to stay equal to those
        // createAccount and resetPassword hand to ConnectLoginapp.
        switch (currstate)
        {
            case "login":
                SendLogin();
                break;
            case "createAccount":
                Send("Loginapp_reqCreateAccount", bundle =>
                {
                    bundle.writeString(username);
                    bundle.writeString(password);
                    bundle.writeBlob(_clientdatas);
                });
                break;
            case "resetpassword":
                Send("Loginapp_reqAccountResetPassword", bundle => bundle.writeString(username));
                break;
        }
    }
}
