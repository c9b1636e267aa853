/*
 * Holds the tables that lead from type names and ids to the objects that decode values, and from
 * class names and ids to modules. The static constructor creates the built-in types and then binds
 * ids to them, and clear brings the tables back to that state. The definition import in
 * EntityNetApp adds the server's aliases and classes on top. The tables are static, so they
 * outlast a single EntityNetApp.
 */
using System.Collections.Concurrent;

namespace Velmora.Game.Net;

/// <summary>What the server has told about its data types and entity classes.</summary>
public static class EntityDef
{
    static EntityDef()
    {
        initDataType();
        bindMessageDataType();
    }

    public static Dictionary<string, ushort> datatype2id { get; } = [];

    public static Dictionary<string, DATATYPE_BASE?> datatypes { get; } = [];

    /// <summary>
    /// A null value marks an id that is known but has no usable type; FindType treats it like an id
    /// that is missing.
    /// </summary>
    public static Dictionary<ushort, DATATYPE_BASE?> id2datatypes { get; } = [];

    /// <summary>By class name. Read from the main thread too; a module is put here once it is complete.</summary>
    public static ConcurrentDictionary<string, ScriptModule> moduledefs { get; } = [];

    public static Dictionary<ushort, ScriptModule> idmoduledefs { get; } = [];

    /// <summary>
    /// datatype2id has to be emptied before the last call: bindMessageDataType returns at once
    /// while it holds anything, and id2datatypes would then stay empty.
    /// </summary>
    public static void clear()
    {
        datatype2id.Clear();
        datatypes.Clear();
        id2datatypes.Clear();
        moduledefs.Clear();
        idmoduledefs.Clear();
        initDataType();
        bindMessageDataType();
    }

    public static void initDataType()
    {
        datatypes["UINT8"] = new DATATYPE_UINT8();
        datatypes["UINT16"] = new DATATYPE_UINT16();
        datatypes["UINT32"] = new DATATYPE_UINT32();
        datatypes["UINT64"] = new DATATYPE_UINT64();
        datatypes["INT8"] = new DATATYPE_INT8();
        datatypes["INT16"] = new DATATYPE_INT16();
        datatypes["INT32"] = new DATATYPE_INT32();
        datatypes["INT64"] = new DATATYPE_INT64();
        datatypes["FLOAT"] = new DATATYPE_FLOAT();
        datatypes["DOUBLE"] = new DATATYPE_DOUBLE();
        datatypes["STRING"] = new DATATYPE_STRING();
        datatypes["VECTOR2"] = new DATATYPE_VECTOR2();
        datatypes["VECTOR3"] = new DATATYPE_VECTOR3();
        datatypes["VECTOR4"] = new DATATYPE_VECTOR4();
        datatypes["PYTHON"] = new DATATYPE_PYTHON();
        datatypes["UNICODE"] = new DATATYPE_UNICODE();
        datatypes["ENTITYCALL"] = new DATATYPE_ENTITYCALL();
        datatypes["BLOB"] = new DATATYPE_BLOB();
    }

    public static void bindMessageDataType()
    {
        if (datatype2id.Count > 0)
        {
            return;
        }

        Bind(1, "STRING", "STRING", "STD::STRING");
        Bind(2, "UINT8", "UINT8", "BOOL", "DATATYPE", "CHAR", "DETAIL_TYPE", "ENTITYCALL_TYPE");
        Bind(3, "UINT16", "UINT16", "UNSIGNED SHORT", "SERVER_ERROR_CODE", "ENTITY_TYPE", "ENTITY_PROPERTY_UID", "ENTITY_METHOD_UID", "ENTITY_SCRIPT_UID", "DATATYPE_UID");
        Bind(4, "UINT32", "UINT32", "UINT", "UNSIGNED INT", "ARRAYSIZE", "SPACE_ID", "GAME_TIME", "TIMER_ID");
        Bind(5, "UINT64", "UINT64", "DBID", "COMPONENT_ID");
        Bind(6, "INT8", "INT8", "COMPONENT_ORDER");
        Bind(7, "INT16", "INT16", "SHORT");
        Bind(8, "INT32", "INT32", "INT", "ENTITY_ID", "CALLBACK_ID", "COMPONENT_TYPE");
        Bind(9, "INT64", "INT64");
        Bind(10, "PYTHON", "PYTHON", "PY_DICT", "PY_TUPLE", "PY_LIST");
        Bind(11, "BLOB", "BLOB");
        Bind(12, "UNICODE", "UNICODE");
        Bind(13, "FLOAT", "FLOAT");
        Bind(14, "DOUBLE", "DOUBLE");
        Bind(15, "VECTOR2", "VECTOR2");
        Bind(16, "VECTOR3", "VECTOR3");
        Bind(17, "VECTOR4", "VECTOR4");
        Bind(18, null, "FIXED_DICT");
        Bind(19, null, "ARRAY");
        Bind(20, null, "ENTITYCALL");
    }

    /// <summary>
    /// Several names share one id: the row for 2 sets datatype2id to 2 for UINT8, BOOL and the
    /// others, and points id2datatypes[2] at the UINT8 object. The names themselves are not added
    /// to datatypes. The lookup of the type throws when it is missing, so initDataType must have
    /// run before.
    /// </summary>
    private static void Bind(ushort id, string? type, params string[] names)
    {
        foreach (var name in names)
        {
            datatype2id[name] = id;
        }

        id2datatypes[id] = type is null ? null : datatypes[type];
    }
}
