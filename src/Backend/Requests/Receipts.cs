namespace Climbrace.Backend.Requests;

/// <summary>
/// The replies that may not have reached a client, kept so that a resent request is not executed twice.
/// </summary>
internal sealed class Receipts(Store store)
{
    /// <summary>Identifies a request by its name and fields. A resent one may carry another "httpseq".</summary>
    public static byte[] DigestOf(string name, Form form)
    {
        var fields =
            form.Fields.Where(field => field.Key != "httpseq").OrderBy(field => field.Key, StringComparer.Ordinal);
        return Secret.Hash(name + string.Concat(fields.Select(field =>
            $"&{Uri.EscapeDataString(field.Key)}={Uri.EscapeDataString(field.Value)}")));
    }

    /// <summary>
    /// The client counts the replies that it receives: a higher number confirms the last one, the same proves it lost.
    /// </summary>
    public void Acknowledge(Session session, int sequence) => store.Execute(
        sequence > session.Sequence
            ? "DELETE FROM receipt WHERE member = $1 AND NOT is_lost"
            : "UPDATE receipt SET is_lost = 1 WHERE member = $1",
        session.Member);

    /// <summary>
    /// The lost reply to this request, or null. It counts as the last reply again, since it may be lost again.
    /// </summary>
    public string? Claim(Session session, byte[] digest) => store.Query(
        "UPDATE receipt SET is_lost = 0 WHERE member = $1 AND digest = $2 RETURNING reply",
        row => row.GetString(0),
        session.Member, digest).SingleOrDefault();

    public void Keep(Session session, byte[] digest, string reply) => store.Execute(
        "INSERT INTO receipt (member, digest, reply) VALUES ($1, $2, $3)", session.Member, digest, reply);
}
