using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Asks servers over HTTP, in JSON. Every call fails with an <see cref="HttpRequestException"/> or brings an answer.</summary>
sealed class RestClient(GameLoop loop) : IDisposable
{
    readonly HttpClient http = new(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false })
    {
        Timeout = TimeSpan.FromSeconds(5),
    };

    public Task<TAnswer> GetAsync<TAnswer>(string address, JsonTypeInfo<TAnswer> answer, string? token = null) =>
        AskAsync(new(HttpMethod.Get, address), answer, token);

    public Task<TAnswer> PostAsync<TBody, TAnswer>(
        string address, TBody body, JsonTypeInfo<TBody> bodyType, JsonTypeInfo<TAnswer> answer, string? token = null) =>
        AskAsync(new(HttpMethod.Post, address) { Content = JsonContent.Create(body, bodyType) }, answer, token);

    public Task PostAsync(string address, HttpContent body, string? token = null) =>
        SendAsync(new(HttpMethod.Post, address) { Content = body }, _ => Task.FromResult(true), token);

    public void Dispose() => http.Dispose();

    Task<TAnswer> AskAsync<TAnswer>(HttpRequestMessage request, JsonTypeInfo<TAnswer> type, string? token) =>
        SendAsync(request, async content =>
        {
            try
            {
                return await content.ReadFromJsonAsync(type) ?? throw new JsonException("There is nothing in it.");
            }
            catch (JsonException cause)
            {
                throw new HttpRequestException($"{request.RequestUri} answers what nobody understands", cause);
            }
        }, token);

    Task<T> SendAsync<T>(HttpRequestMessage request, Func<HttpContent, Task<T>> read, string? token) => loop.Outside(Task.Run(async () =>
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
            catch (TaskCanceledException cause)
            {
                throw new HttpRequestException($"{request.RequestUri} doesn't answer", cause);
            }
        }
    }));
}
