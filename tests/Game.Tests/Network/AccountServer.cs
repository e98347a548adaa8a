/*
 * Serves canned answers over HTTP on a free local port, from construction until Dispose. A
 * background task takes one call at a time, records it in Calls and then looks its answer up in
 * Answers, so a test fills Answers before it lets the game ask.
 */
using System.Net;
using System.Text;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>Answers calls about accounts as a test wants, and remembers who asked what. All else it refuses.</summary>
sealed class AccountServer : IDisposable
{
    readonly HttpListener listener = new();

    public AccountServer()
    {
        Address = $"http://127.0.0.1:{FreePort()}";
        listener.Prefixes.Add($"{Address}/");
        listener.Start();
        _ = Task.Run(ServeAsync);
    }

    public string Address { get; }

    /// <summary>By method and path, such as "GET /link/status".</summary>
    public Dictionary<string, string> Answers { get; } = [];

    /// <summary>Path, bearer token and body.</summary>
    public List<(string Path, string? Token, string Body)> Calls { get; } = [];

    public void Dispose() => listener.Close();

    /// <summary>
    /// Dispose closes the listener, which makes the pending wait throw; that is the normal end of
    /// this loop, hence the empty catch.
    /// </summary>
    async Task ServeAsync()
    {
        try
        {
            while (true) await AnswerAsync(await listener.GetContextAsync());
        }
        catch (Exception end) when (end is HttpListenerException or ObjectDisposedException)
        {
        }
    }

    async Task AnswerAsync(HttpListenerContext call)
    {
        using var body = new StreamReader(call.Request.InputStream);
        // The range cuts off the seven characters of "Bearer "; without the header the token is
        // null. The call is recorded before it is answered, so whoever has the answer also finds
        // the call.
        Calls.Add((call.Request.Url!.AbsolutePath, call.Request.Headers["Authorization"]?[7..], await body.ReadToEndAsync()));
        if (Answers.TryGetValue($"{call.Request.HttpMethod} {call.Request.Url!.AbsolutePath}", out var answer))
            call.Response.Close(Encoding.UTF8.GetBytes(answer), willBlock: true);
        else
        {
            call.Response.StatusCode = 403;
            call.Response.Close();
        }
    }

    /// <summary>
    /// Port 0 lets the system choose a port. The probe is disposed on return, which releases the
    /// port for the listener.
    /// </summary>
    static int FreePort()
    {
        using var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
