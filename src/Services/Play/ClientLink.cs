using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// Gathers what the rules push for one player as ready messages. It outlives the client's connection:
/// what is pushed while the client is away waits here.
/// </summary>
/// <param name="told">Called before anything is written that the client will hear.</param>
internal sealed class ClientLink(int entityId, Action told) : IClientLink
{
    private readonly WireWriter _pending = new();
    private readonly byte[]?[] _firstValues = new byte[]?[AccountInterface.Properties.Count];

    private int? _openUpdate;
    private int _kept;
    private bool _isEntityMade;

    public bool HasPending => _isEntityMade && _pending.Length > 0;

    public int PendingBytes => _pending.Length;

    public void SetProperty(string name, object value)
    {
        var place = AccountIds.PlaceOfProperty(name);
        var encoded = Encode(AccountInterface.Properties[place], value);
        if (!_isEntityMade)
        {
            _firstValues[place] = encoded;
            return;
        }

        WriteProperty(place, encoded);
    }

    public void Call(string method, params object[] args)
    {
        var place = AccountIds.PlaceOfClientMethod(method);
        var parameters = AccountInterface.ClientMethods[place].Arguments;
        if (args.Length != parameters.Count)
        {
            throw new ArgumentException($"{method} takes {parameters.Count} arguments, not {args.Length}", nameof(args));
        }

        told();
        CloseUpdate();
        var start = _pending.Begin(MessageId.ClientRemoteMethodCall);
        try
        {
            _pending.WriteInt32(entityId);
            _pending.WriteUInt16(AccountIds.IdAt(place));
            for (var i = 0; i < args.Length; i++)
            {
                WireValues.Write(_pending, parameters[i].Type, args[i]);
            }
        }
        catch
        {
            _pending.CutTo(start);
            throw;
        }

        _pending.End(start);
    }

    /// <summary>
    /// Makes the entity at the client: all properties in one update, the entity, then what was called meanwhile.
    /// The client keeps just one update for an entity it does not know yet.
    /// </summary>
    public void MakeEntity(ulong uuid)
    {
        CloseUpdate();
        var calls = _pending.ToArray();
        _pending.CutTo(0);
        for (var place = 0; place < _firstValues.Length; place++)
        {
            var property = AccountInterface.Properties[place];
            WriteProperty(place, _firstValues[place] ?? Encode(property, WireValues.DefaultOf(property)));
            _firstValues[place] = null;
        }

        CloseUpdate();
        var start = _pending.Begin(MessageId.ClientCreatedProxies);
        _pending.WriteUInt64(uuid);
        _pending.WriteInt32(entityId);
        _pending.WriteString(AccountInterface.EntityName);
        _pending.End(start);
        _pending.WriteBytes(calls);
        _isEntityMade = true;
    }

    /// <summary>Everything pushed since the last call.</summary>
    public byte[] TakePending()
    {
        CloseUpdate();
        var bytes = _pending.ToArray();
        _pending.CutTo(0);
        _kept = 0;
        return bytes;
    }

    /// <summary>What was pushed until now stays, whatever <see cref="Undo"/> takes back.</summary>
    public void Keep()
    {
        CloseUpdate();
        _kept = _pending.Length;
    }

    public void Undo()
    {
        _openUpdate = null;
        _pending.CutTo(_kept);
    }

    private static byte[] Encode(WireProperty property, object value)
    {
        var writer = new WireWriter();
        WireValues.Write(writer, property.Type, value);
        return writer.ToArray();
    }

    // Properties that follow each other share a message.
    private void WriteProperty(int place, byte[] value)
    {
        if (_openUpdate is null)
        {
            told();
            _openUpdate = _pending.Begin(MessageId.ClientUpdatePropertys);
            _pending.WriteInt32(entityId);
        }

        _pending.WriteUInt16(AccountIds.IdAt(place));
        _pending.WriteBytes(value);
    }

    private void CloseUpdate()
    {
        if (_openUpdate is { } start)
        {
            _pending.End(start);
            _openUpdate = null;
        }
    }
}
