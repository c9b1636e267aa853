namespace Velmora.Engine;

internal static class PointerTelling
{
    /// <summary>Tells every live behaviour of an object that takes an event; an error in one is logged.</summary>
    public static void TellAll<T>(this SceneObject target, Action<T> tell)
        where T : class
    {
        for (var i = 0; i < target.Behaviours.Count; i++)
        {
            var behaviour = target.Behaviours[i];
            if (behaviour is T handler && behaviour.IsLive)
            {
                try
                {
                    tell(handler);
                }
                catch (Exception error)
                {
                    Log.Exception(error, $"{behaviour} failed on a {typeof(T).Name}");
                }
            }
        }
    }
}
