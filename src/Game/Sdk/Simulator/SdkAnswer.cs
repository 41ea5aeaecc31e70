namespace Climbrace.Game.Sdk;

/// <summary>One answer of the simulated SDK.</summary>
public sealed record SdkAnswer(string aKey, string aMethod, string aParam)
{
    private const int cMaxParamLength = 400;

    /// <summary>
    /// Seconds of real time until the answer is sent, for tests. Without a delay it comes in the next frame.
    /// </summary>
    public double aDelay { get; init; }

    /// <summary>Sends the answer to the bridge object, in parts if it is long.</summary>
    public void Post()
    {
        if (aParam.Length <= cMaxParamLength)
        {
            Scenes.Post(Constants.BRIDGE_OBJECT, nameof(LXPlugController.OnEvent), $"{aKey}|{aMethod}|{aParam}");
            return;
        }

        string[] chunks = [.. _Split()];
        for (int i = 0; i < chunks.Length; i++)
        {
            string part = $"{aKey}|{aMethod}|{i + 1}|{chunks.Length}|{chunks[i]}";
            Scenes.Post(Constants.BRIDGE_OBJECT, nameof(LXPlugController.OnEvent2), part);
        }
    }

    private IEnumerable<string> _Split()
    {
        for (int start = 0; start < aParam.Length;)
        {
            int end = Math.Min(start + cMaxParamLength, aParam.Length);
            if (end < aParam.Length && char.IsLowSurrogate(aParam[end]))
                end--;
            yield return aParam[start..end];
            start = end;
        }
    }
}
