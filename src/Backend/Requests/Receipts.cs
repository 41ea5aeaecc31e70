namespace Climbrace.Backend.Requests;

/// <summary>
/// The replies that may not have reached a client, kept so that a resent request is not executed twice.
/// </summary>
internal sealed class Receipts(Store store)
{
    // A client sends one request at a time and repeats it until it is answered, so it has lost very few at once.
    private const int MaxLostReplies = 100;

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
    /// <exception cref="Refusal">The client claims to have lost too many. Its next login deletes them.</exception>
    public void Acknowledge(Session session, int sequence)
    {
        if (sequence > session.Sequence)
            store.Execute("DELETE FROM receipt WHERE member = $1 AND NOT is_lost", session.Member);
        else if (store.Execute("UPDATE receipt SET is_lost = 1 WHERE member = $1", session.Member) > MaxLostReplies)
            throw new Refusal(INVALID_HTTP_SEQ);
    }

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
