/*
 * Orders a list in place by a comparison; the other two overloads wrap their ordering in one and
 * delegate.
 */
namespace Climbrace.Toolkit.Collections;

/// <summary>An exchange sort for short lists: quadratic, in place and not stable.</summary>
public static class SortUtil
{
    public static void SortList<T>(List<T> pList) where T : IComparable<T> =>
        SortList(pList, static (x, y) => x.CompareTo(y));

    public static void SortList<T>(List<T> pList, IComparer<T> pComparer) =>
        SortList(pList, (x, y) => pComparer.Compare(x, y));

    public static void SortList<T>(List<T> pList, Comparison<T> pComparison)
    {
        // After pass i, position i holds the smallest remaining item: [3, 1, 2] becomes [1, 3, 2],
        // then [1, 2, 3].
        for (int i = 0; i < pList.Count; i++)
            for (int j = i + 1; j < pList.Count; j++)
                if (pComparison(pList[j], pList[i]) < 0)
                    (pList[i], pList[j]) = (pList[j], pList[i]);
    }
}
