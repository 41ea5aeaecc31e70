/*
 * Checks that values written to a Global inside an entered GlobalSet stay in that set. Disposing
 * the result of Enter brings back the surrounding values, and entering the same set again finds
 * its own, even for a Global created meanwhile.
 */
namespace Climbrace.Host.Tests;

public sealed class GlobalSetTests
{
    [Fact]
    public void NestedSetsKeepTheirOwnValuesEvenOfGlobalsCreatedInsideThem()
    {
        var early = new Global<string?> { Value = "outside" };
        Global<string?> late;
        var first = new GlobalSet();

        using (first.Enter())
        {
            Assert.Null(early.Value);
            early.Value = "first";
            using (new GlobalSet().Enter())
                late = new() { Value = "second" };
            Assert.Null(late.Value);
            late.Value = "first too";
        }

        Assert.Equal(("outside", null), (early.Value, late.Value));
        using (first.Enter())
            Assert.Equal(("first", "first too"), (early.Value, late.Value));
    }
}
