namespace Velmora.Game.Net;

/// <summary>
/// What the server did to the entities, on its way from the thread that decoded it to the main thread, in the order
/// it arrived. Entities change and are called only there.
/// </summary>
internal static class EntityMailbox
{
    private static readonly Lock Guard = new();
    private static readonly Queue<Item> Waiting = new();

    internal enum Act
    {
        Update,
        Call,
        Init,
        Run,
        Destroy,
    }

    public static void Post(Entity entity, Act act, object? member = null, object? value = null)
    {
        lock (Guard)
        {
            Waiting.Enqueue(new Item(entity, act, member, value));
        }
    }

    public static void Deliver()
    {
        while (Next(out var item))
        {
            if (item.Entity.dropped && item.Act != Act.Destroy)
            {
                continue;
            }

            try
            {
                switch (item.Act)
                {
                    case Act.Update:
                        item.Entity.update((Property)item.Member!, item.Value);
                        break;
                    case Act.Call:
                        ((Handler)item.Member!).Invoke(item.Entity, (object?[])item.Value!);
                        break;
                    case Act.Init:
                        item.Entity.enter();
                        break;
                    case Act.Run:
                        ((Action<Entity>)item.Member!)(item.Entity);
                        break;
                    case Act.Destroy:
                        item.Entity.leaveWorld();
                        item.Entity.onDestroy();
                        break;
                }
            }
            catch (Exception e)
            {
                // One bad value or call must not take the rest of the game from the player. Without its entity there is no game.
                var member = (item.Member as Property)?.name ?? (item.Member as Handler)?.Name;
                var closes = item.Act == Act.Init;
                Dbg.ERROR_MSG($"{item.Entity.className}: {item.Act} {member} failed, {(closes ? "closing the connection" : "the others go on")}\n{e}");
                if (closes)
                {
                    EntityNetApp.app?.closeAfterError();
                }
            }
        }
    }

    private static bool Next(out Item item)
    {
        lock (Guard)
        {
            return Waiting.TryDequeue(out item);
        }
    }

    private readonly record struct Item(Entity Entity, Act Act, object? Member, object? Value);
}
