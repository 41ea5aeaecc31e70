namespace Climbrace.Backend.Requests;

/// <summary>Runs each game request in one transaction, and at most once however often it is resent.</summary>
internal sealed class Dispatcher(Services services)
{
    private readonly Store _store = services.Store;
    private readonly Receipts _receipts = new(services.Store);
    private readonly LoginRequests _login = new(services);

    public HttpReply Handle(HttpCall http)
    {
        if (http.Method != "POST")
            return HttpReply.NotFound;

        try
        {
            return _store.Transaction(() => Dispatch(http.Path.TrimStart('/'), new(http.Body), http.Cookie));
        }
        catch (Refusal refusal)
        {
            return HttpReply.JsonText(Replies.Refused(refusal));
        }
    }

    private HttpReply Dispatch(string name, Form form, string? cookie) => name switch
    {
        "alive" => HttpReply.JsonText(Replies.Success()),

        // Asks whether a device may play during maintenance. This server never closes, so all may.
        "maintenance" => HttpReply.JsonText(Replies.Success()),
        "checkprevlogin" => _login.CheckPrevious(form),
        "login" => _login.LogIn(form),
        "logout" => _login.LogOut(cookie),
        _ => HttpReply.JsonText(RunOnce(name, form)),
    };

    private string RunOnce(string name, Form form)
    {
        var handler = Handlers.ByName.GetValueOrDefault(name) ?? throw Refusal.Malformed();
        int sequence = form.Int("httpseq");
        var session = services.Sessions.Find(form.Text("id"), form.Text("sessionid"))
            ?? throw new Refusal(SESSION_EXPIRED);
        if (sequence < session.Sequence)
            throw new Refusal(INVALID_HTTP_SEQ);

        services.Sessions.Touch(session, sequence);
        _receipts.Acknowledge(session, sequence);
        byte[] digest = Receipts.DigestOf(name, form);
        return _receipts.Claim(session, digest) ?? Run(handler, form, session, digest);
    }

    /// <summary>
    /// Keeps the reply only if the request has changed something. Any other can run again, and its old reply would show
    /// balances that are out of date.
    /// </summary>
    private string Run(Handler handler, Form form, Session session, byte[] digest)
    {
        try
        {
            return _store.Transaction(() =>
            {
                // A session outlives a deleted account, so that a lost reply to the deletion can be sent again.
                var account = services.Accounts.Find(form.Text("id")) ?? throw new Refusal(SESSION_EXPIRED);
                int changes = _store.ChangeCount;
                object? members = handler(new(form, session, account, services));
                services.Accounts.Save(account);
                string reply = Replies.Success(members);
                if (_store.ChangeCount != changes)
                    _receipts.Keep(session, digest, reply);
                return reply;
            });
        }
        catch (Refusal refusal)
        {
            return Replies.Refused(refusal);
        }
    }
}
