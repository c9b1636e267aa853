/*
 * Adds Holds to ComparerType: left is measured against right, so GreaterEqual with 3 and 2 holds.
 * A value outside the enum holds for any numbers.
 */
namespace Velmora.Game;

public static class Comparing
{
    extension(ComparerType comparer)
    {
        public bool Holds(int left, int right) => comparer switch
        {
            ComparerType.Equal => left == right,
            ComparerType.GreaterEqual => left >= right,
            ComparerType.LessEqual => left <= right,
            ComparerType.Greater => left > right,
            ComparerType.Less => left < right,
            ComparerType.NotEqual => left != right,
            _ => true,
        };
    }
}
