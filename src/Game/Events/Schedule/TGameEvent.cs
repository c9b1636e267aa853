namespace Velmora.Game;

/// <summary>An event of the server's schedule. Its end is a length counted from the start.</summary>
public readonly record struct TGameEvent(uint event_id, short param, long start_time, long stage_time, long end_time)
{
    public override string ToString() =>
        $"event_id: {event_id}, param: {param}, start_time: {start_time}, stage_time: {stage_time}, end_time: {end_time}";
}
