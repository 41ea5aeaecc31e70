namespace Climbrace.Common;

/// <summary>
/// A private copy of every <see cref="Global"/>, initially empty. It lets several clients and the backend share one
/// process and one thread without sharing singletons. Other threads see whichever set is current.
/// </summary>
public sealed class GlobalSet
{
    // While the set is entered, this list holds the values that it displaced.
    private readonly List<object?> _values = [];
    private bool _isEntered;

    /// <summary>Makes this set current until the scope is disposed. Scopes of different sets may nest.</summary>
    public Scope Enter()
    {
        if (_isEntered)
            throw new InvalidOperationException("this GlobalSet is already entered");
        _isEntered = true;
        Global.ExchangeAll(_values);
        return new(this);
    }

    public readonly struct Scope(GlobalSet set) : IDisposable
    {
        public void Dispose()
        {
            Global.ExchangeAll(set._values);
            set._isEntered = false;
        }
    }
}
