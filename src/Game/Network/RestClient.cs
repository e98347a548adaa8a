using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Net.Security;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

enum RestResult { Success, ConnectionError, ProtocolError }

/// <param name="Text">The body, also that of an error status. Empty without a connection.</param>
sealed record RestAnswer(RestResult Result, string Text, string Error = "")
{
    public HttpResponseHeaders? Headers { private get; init; }

    /// <summary>That of a protocol error.</summary>
    public HttpStatusCode? ErrorStatus { get; init; }

    /// <inheritdoc cref="RequestFailures.IsRefusedCertificate"/>
    public bool IsRefusedCertificate { get; init; }

    public bool IsSuccess => Result == RestResult.Success;

    /// <summary>Nobody knows whether the server has done what it was asked.</summary>
    public bool IsUnanswered => Result == RestResult.ConnectionError
        || ErrorStatus is HttpStatusCode.BadGateway or HttpStatusCode.GatewayTimeout;

    /// <summary>Null if the answer has none of that name.</summary>
    public string? Header(string name) =>
        Headers is not null && Headers.TryGetValues(name, out var values) ? values.First() : null;

    /// <summary>Null for an empty body.</summary>
    /// <exception cref="JsonException">The body is something else.</exception>
    public T? Read<T>() where T : class => Text == "" ? null : JsonSerializer.Deserialize<T>(Text, RestClient.Json);

    /// <summary>For logs: it never holds the body.</summary>
    public override string ToString() => $"{Error}, result {Result}";
}

/// <summary>HTTP calls in JSON. A failure is reported in the answer, not thrown.</summary>
/// <param name="accepts">Whether the server at an address has shown the right certificate.</param>
sealed class RestClient(GameLoop loop, Func<Uri, X509Certificate?, SslPolicyErrors, bool> accepts) : IDisposable
{
    public static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        TypeInfoResolver = JsonTypeInfoResolver.Combine(NetworkJson.Default, new DefaultJsonTypeInfoResolver()),
    };

    /// <summary>Whether anybody is there is known after one round trip; over a slow line the rest takes many.</summary>
    static readonly TimeSpan ReachTimeout = TimeSpan.FromSeconds(5), AnswerTimeout = TimeSpan.FromSeconds(15);

    readonly HttpClient http = new(new SocketsHttpHandler
    {
        UseCookies = false, AllowAutoRedirect = false, UseProxy = false, ConnectTimeout = AnswerTimeout,
        ConnectCallback = async (context, cancel) =>
            await EncryptAsync(await ReachAsync(context.DnsEndPoint, cancel), context, accepts, cancel),
    })
    {
        Timeout = AnswerTimeout,
        MaxResponseContentBufferSize = Wire.MaxSize,
    };

    /// <param name="address">Encrypted, unless it is on this machine.</param>
    /// <param name="token">Sent as the bearer token.</param>
    public Task<RestAnswer> GetAsync(string address, string? token = null) =>
        SendAsync(HttpMethod.Get, address, null, token);

    /// <param name="body">A string is sent as plain text, anything else as JSON.</param>
    public Task<RestAnswer> PostAsync(string address, object body, string? token = null) =>
        SendAsync(HttpMethod.Post, address, body, token);

    /// <summary>Opens a WebSocket with the same care: by itself, it would follow a redirect anywhere.</summary>
    public Task OpenAsync(ClientWebSocket socket, Uri address)
    {
        SafeAddress.Require(address);
        return socket.ConnectAsync(address, http, default);
    }

    public void Dispose() => http.Dispose();

    static async Task<Stream> ReachAsync(EndPoint server, CancellationToken cancel)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
            limit.CancelAfter(ReachTimeout);
            await socket.ConnectAsync(server, limit.Token);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>By itself, the handler wouldn't tell which address a certificate is shown for.</summary>
    static async Task<Stream> EncryptAsync(
        Stream plain, SocketsHttpConnectionContext context, Func<Uri, X509Certificate?, SslPolicyErrors, bool> accepts,
        CancellationToken cancel)
    {
        var address = context.InitialRequestMessage.RequestUri!;
        if (address.Scheme is "http" or "ws") return plain;
        var encrypted = new SslStream(plain);
        try
        {
            await encrypted.AuthenticateAsClientAsync(new SslClientAuthenticationOptions
            {
                TargetHost = address.IdnHost,
                RemoteCertificateValidationCallback = (_, certificate, _, errors) =>
                    accepts(address, certificate, errors),
            }, cancel);
            return encrypted;
        }
        catch
        {
            await encrypted.DisposeAsync();
            throw;
        }
    }

    Task<RestAnswer> SendAsync(HttpMethod method, string address, object? body, string? token) =>
        loop.IsQuitting
            ? Task.FromResult(new RestAnswer(RestResult.ConnectionError, "", "Application is shutting down"))
            : loop.Outside(Task.Run(() => ExchangeAsync(method, address, body, token)));

    async Task<RestAnswer> ExchangeAsync(HttpMethod method, string address, object? body, string? token)
    {
        try
        {
            using var request = new HttpRequestMessage(method, new Uri(address));
            SafeAddress.Require(request.RequestUri!);
            if (token is not null) request.Headers.Authorization = new("Bearer", token);
            if (body is string text) request.Content = new StringContent(text);
            else if (body is not null) request.Content = JsonContent.Create(body, body.GetType(), options: Json);

            using var response = await http.SendAsync(request);
            var answer = await response.Content.ReadAsStringAsync();
            return response.IsSuccessStatusCode
                ? new(RestResult.Success, answer) { Headers = response.Headers }
                : new(RestResult.ProtocolError, answer, $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}")
                {
                    ErrorStatus = response.StatusCode,
                };
        }
        catch (Exception cause)
            when (cause is HttpRequestException or TaskCanceledException or UriFormatException or NotSupportedException
                or InvalidOperationException) // An unknown character set, or the game quits just now.
        {
            return new(RestResult.ConnectionError, "", cause.Message)
            {
                IsRefusedCertificate = cause.IsRefusedCertificate(),
            };
        }
    }
}
