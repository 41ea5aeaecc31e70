namespace Climbrace.Rules.Sim;

/// <summary>Part of a race that can go back to its last snapshot.</summary>
public interface IVuzaBackup
{
    void Backup();
    void LoadBackup();
}
