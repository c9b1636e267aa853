namespace Velmora.Services;

/// <summary>How much of something a player has had today, where a day brings no more than so much.</summary>
internal sealed class DayMeasure
{
    public long Day { get; set; }

    public int Taken { get; set; }

    /// <summary>Takes one more; false when the day has brought them all.</summary>
    public bool Take(long today, int most)
    {
        if (Day != today)
        {
            (Day, Taken) = (today, 0);
        }

        return Taken < most && ++Taken > 0;
    }
}
