namespace Climbrace.Toolkit.Collections;

/// <summary>A tile of a hexagonal grid.</summary>
public interface AStarNode
{
    int aRow { get; }
    int aCol { get; }

    /// <summary>The cost of entering the tile; <see cref="int.MaxValue"/> is impassable.</summary>
    int aWeight { get; }
}

public sealed class NodeWeight(int pRow = 0, int pCol = 0, int pWeight = int.MaxValue) : AStarNode
{
    public int aRow => pRow;
    public int aCol => pCol;
    public int aWeight { get; set; } = pWeight;
}

public delegate int OnGetNodeWeightDelegate(AStarNode pNode);

/// <summary>
/// A best-first search on a hexagonal grid whose even columns are shifted towards the higher rows. An open cell keeps
/// its first cost, so the path is not always the cheapest.
/// </summary>
public sealed class AStarPathFinder<T_Tile> where T_Tile : AStarNode
{
    public const int cMaxWeight = int.MaxValue;

    private readonly record struct NodeMoveOffset(int mMoveRow, int mMoveCol);

    private sealed class NodeValue(int pRow, int pCol)
    {
        public int aRow => pRow;
        public int aCol => pCol;

        /// <summary>The cost from the start plus the heuristic.</summary>
        public int mF;

        /// <summary>The cost from the start.</summary>
        public int mG;

        /// <summary>The id of the last search that reached this cell.</summary>
        public int mVisitedBy;
        public NodeValue? mParent;
    }

    private static readonly NodeMoveOffset[] cEvenMoves =
        [new(1, 0), new(1, 1), new(0, 1), new(-1, 0), new(0, -1), new(1, -1)];

    private static readonly NodeMoveOffset[] cOddMoves =
        [new(1, 0), new(0, 1), new(-1, 1), new(-1, 0), new(-1, -1), new(0, -1)];

    private readonly List<NodeValue> mNodeOpenList = [];
    private T_Tile[,]? mNodePaths;
    private NodeValue[,] mNodeValue = new NodeValue[0, 0];
    private CoordXZ mCellScale;
    private CoordXZ mBlockScale;
    private int mHeuristicValue;
    private int mTaskId;

    public static int OnGetNodeWeight(AStarNode pNode) => pNode.aWeight;

    /// <summary>Keeps the tiles, indexed [row, column], without copying them.</summary>
    public void InitNode(
        T_Tile[,] pNodePaths, int pRow, int pCol, int pScaleX, int pScaleZ,
        int pBlockScaleX, int pBlockScaleZ, int pHeuristicValue)
    {
        mNodePaths = pNodePaths;
        mCellScale = new(pScaleX, pScaleZ);
        mBlockScale = new(pBlockScaleX, pBlockScaleZ);
        mHeuristicValue = pHeuristicValue;
        mNodeValue = new NodeValue[pRow, pCol];
        for (int row = 0; row < pRow; row++)
            for (int col = 0; col < pCol; col++)
                mNodeValue[row, col] = new(row, col);
    }

    public void SetHeuristicValue(int pValue) => mHeuristicValue = pValue;

    public CoordXZ GetCellCenterCoord(int pRow, int pCol) =>
        new(pCol * mCellScale.x + mBlockScale.x, pRow * mCellScale.z + (pCol % 2 == 0 ? mBlockScale.z : 0));

    /// <summary>
    /// Stores the path from the target back to the start, as far as it fits; its length is 0 if there is none. Returns
    /// the number of expanded cells.
    /// </summary>
    public int Search(
        T_Tile pStartNode, T_Tile pTargetNode, OnGetNodeWeightDelegate? pGetWeight,
        T_Tile[] pResultNodes, out int outPathCount)
    {
        outPathCount = 0;
        if (mNodePaths is null || (pStartNode.aRow, pStartNode.aCol) == (pTargetNode.aRow, pTargetNode.aCol))
            return 0;

        // A new id clears all marks at once, also those of a search that ended in an exception.
        mTaskId++;
        mNodeOpenList.Clear();
        var start = mNodeValue[pStartNode.aRow, pStartNode.aCol];
        var target = mNodeValue[pTargetNode.aRow, pTargetNode.aCol];
        start.mVisitedBy = mTaskId;
        start.mParent = null;
        pGetWeight ??= OnGetNodeWeight;
        _Expand(start, target, pGetWeight);

        int expansions = 0;
        for (; mNodeOpenList is [var current, ..]; expansions++)
        {
            mNodeOpenList.RemoveAt(0);
            if (current == target)
            {
                for (var cell = target; cell is not null && outPathCount < pResultNodes.Length; cell = cell.mParent)
                    pResultNodes[outPathCount++] = mNodePaths[cell.aRow, cell.aCol];
                break;
            }
            _Expand(current, target, pGetWeight);
        }
        return expansions;
    }

    private void _Expand(NodeValue pCell, NodeValue pTarget, OnGetNodeWeightDelegate pGetWeight)
    {
        foreach (var move in pCell.aCol % 2 == 0 ? cEvenMoves : cOddMoves)
        {
            int row = pCell.aRow + move.mMoveRow;
            int col = pCell.aCol + move.mMoveCol;
            if (row < 0 || row >= mNodeValue.GetLength(0) || col < 0 || col >= mNodeValue.GetLength(1))
                continue;
            var neighbour = mNodeValue[row, col];
            int weight = pGetWeight(mNodePaths![row, col]);
            if (weight == cMaxWeight || neighbour.mVisitedBy == mTaskId)
                continue;

            // The first step costs the weight of the start tile, whichever neighbour it enters.
            neighbour.mG = pCell.mParent is null ? pGetWeight(mNodePaths[pCell.aRow, pCell.aCol]) : pCell.mG + weight;
            neighbour.mF = neighbour.mG + _GetHeuristic(neighbour, pTarget);
            neighbour.mParent = pCell;
            neighbour.mVisitedBy = mTaskId;
            mNodeOpenList.Add(neighbour);
        }
        SortUtil.SortList(mNodeOpenList, static (left, right) => left.mF.CompareTo(right.mF));
    }

    private int _GetHeuristic(NodeValue pCell, NodeValue pTarget) =>
        (Math.Abs(pTarget.aRow - pCell.aRow) + Math.Abs(pTarget.aCol - pCell.aCol)) * mHeuristicValue;
}
