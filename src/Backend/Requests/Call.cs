namespace Climbrace.Backend.Requests;

/// <summary>A request of a logged-in player. The dispatcher saves the account after the handler returns.</summary>
internal sealed record Call(Form Form, Session Session, Account Account, Services Services)
{
    public DateTime Now => Account.Time.Now;

    public Wallet Wallet => Account.Wallet;

    public int Int(string field) => Form.Int(field);

    public string Text(string field) => Form.Text(field);
}
