/*
 * Sends plain HTTP requests to a test server and turns each answer into one string, status first,
 * so that a test can compare it whole. Get, Post and PostLate build a request, and Send adds the
 * token and the extra headers before it goes out. Register and SignIn give another Web that acts
 * as the player they have signed in, which the caller has to dispose.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Asks the server without a socket, as a player if there is a token.</summary>
sealed class Web(TestServer server, string? token = null, params (string Name, string Value)[] headers) : IDisposable
{
    /// <summary>
    /// The address is read once, here, so a Web made before a restart keeps the address of the
    /// earlier server.
    /// </summary>
    readonly HttpClient http = new() { BaseAddress = server.Address };

    /// <summary>A device's player who has just got an e-mail login.</summary>
    public static async Task<Web> Register(TestServer server, string device, string id, string password)
    {
        // Links the address and password to the device's player, then signs the device in anew, so
        // the caller gets a token from after the change.
        using (var before = new Web(server, await server.SignIn(device)))
            Assert.Equal("200 ", await before.Post(
                "/link/email", new { id, password, device = TestClient.DeviceId(device) }));
        return new(server, await server.SignIn(device));
    }

    /// <summary>All that a caller can see of an answer.</summary>
    public async Task<string> Post(string path, object body)
    {
        // A string goes out as it stands, which lets a test send text that isn't JSON. Anything
        // else is serialised.
        using var request = new HttpRequestMessage(HttpMethod.Post, path)
        {
            Content = body is string text ? new StringContent(text) : JsonContent.Create(body),
        };
        return await Send(request);
    }

    /// <summary>Holds the body back until the server has read the headers, and something else has happened.</summary>
    public async Task<string> PostLate(string path, object body, Func<Task> meanwhile)
    {
        // With ExpectContinue the client sends the headers and waits for the server's go-ahead
        // before it asks the content for its bytes. That is when meanwhile runs.
        using var request = new HttpRequestMessage(HttpMethod.Post, path)
        {
            Content = new LateContent(body, meanwhile), Headers = { ExpectContinue = true },
        };
        return await Send(request);
    }

    public async Task<string> Get(string path)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, path);
        return await Send(request);
    }

    /// <summary>Comes in and continues as whoever that is.</summary>
    public async Task<Web> SignIn(string path, object credentials)
    {
        // The status and its space take four characters, so the JSON begins at index 4. The extra
        // headers go along to the new Web, which thus still seems to come from the same place.
        var answer = await Post(path, credentials);
        Assert.StartsWith("200 ", answer);
        return new(server, JsonDocument.Parse(answer[4..]).RootElement.GetProperty("jwt").GetString(), headers);
    }

    public void Dispose() => http.Dispose();

    async Task<string> Send(HttpRequestMessage request)
    {
        if (token != null)
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        foreach (var (name, value) in headers)
            request.Headers.Add(name, value);
        using var answer = await http.SendAsync(request, TestContext.Current.CancellationToken);
        // The size is shown only if the header is there: "200 of 12 []" with it, "200 []" without.
        // An empty body leaves "200 " with the space at the end, which is why tests compare with
        // that.
        var size = answer.Headers.TryGetValues("highscoreSize", out var sizes) ? $" of {sizes.Single()}" : "";
        var body = await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken);
        return $"{(int)answer.StatusCode}{size} {body}";
    }

    sealed class LateContent(object body, Func<Task> meanwhile) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            await meanwhile();
            await JsonSerializer.SerializeAsync(stream, body);
        }

        /// <summary>
        /// Without a known length the client sends the body in chunks as it is written, after
        /// meanwhile has finished.
        /// </summary>
        protected override bool TryComputeLength(out long length)
        {
            length = 0;
            return false;
        }
    }
}
