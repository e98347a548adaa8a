using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Asks servers over HTTP, in JSON. Whatever fails, fails with an <see cref="HttpRequestException"/>.</summary>
sealed class RestClient(GameLoop loop) : IDisposable
{
    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        TypeInfoResolver = JsonTypeInfoResolver.Combine(NetworkJson.Default, new DefaultJsonTypeInfoResolver()),
    };

    readonly HttpClient http = new(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false, UseProxy = false })
    {
        Timeout = TimeSpan.FromSeconds(5),
    };

    /// <param name="address">Encrypted, unless it is on this machine.</param>
    /// <param name="token">Proves who asks.</param>
    public Task<TAnswer> GetAsync<TAnswer>(string address, string? token = null) =>
        SendAsync(new(HttpMethod.Get, address), token, ReadAsync<TAnswer>);

    public Task<TAnswer> PostAsync<TAnswer>(string address, object body, string? token = null) =>
        SendAsync(Post(address, body), token, ReadAsync<TAnswer>);

    /// <summary>For calls whose answer says no more than that all went well.</summary>
    public Task PostAsync(string address, object body, string? token = null) =>
        SendAsync(Post(address, body), token, _ => Task.FromResult(true));

    public void Dispose() => http.Dispose();

    static HttpRequestMessage Post(string address, object body) => new(HttpMethod.Post, address)
    {
        Content = body is string text ? new StringContent(text) : JsonContent.Create(body, body.GetType(), options: Json),
    };

    static async Task<TAnswer> ReadAsync<TAnswer>(HttpContent content) =>
        await content.ReadFromJsonAsync<TAnswer>(Json) ?? throw new JsonException("There is nothing in it.");

    Task<T> SendAsync<T>(HttpRequestMessage request, string? token, Func<HttpContent, Task<T>> read) => loop.Outside(Task.Run(async () =>
    {
        using (request)
        {
            SafeAddress.Require(request.RequestUri!);
            if (token is not null) request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
            try
            {
                using var response = await http.SendAsync(request);
                return await read(response.EnsureSuccessStatusCode().Content);
            }
            catch (Exception cause) when (cause is TaskCanceledException or JsonException)
            {
                throw new HttpRequestException($"{request.RequestUri} gives no answer that makes sense: {cause.Message}", cause);
            }
        }
    }));
}
