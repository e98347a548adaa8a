using System.Buffers.Text;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>The players' side of accounts. What the server does about them is its own matter.</summary>
public sealed class AccountTests : IDisposable
{
    readonly AccountServer server = new();
    readonly TestIsland island = new();
    readonly IAccountService accounts;
    readonly string token;

    public AccountTests()
    {
        accounts = island.Get<IAccountService>();
        token = island.Get<AuthService>().CurrentAuthToken.Token;
        // Only calls about accounts go there: the island itself stays where it is.
        var servers = (ServerEnvironmentService)island.Get<IServerEnvironmentService>();
        servers.CurrentEnvironment = servers.CurrentEnvironment with { AuthenticationEndpoint = server.Address };
    }

    [Fact]
    public void An_address_that_is_linked_counts_as_saved()
    {
        server.Answers["POST /link/email"] = "";
        server.Answers["GET /link/status"] = """{"status":{"EMAIL":"linked","APPLE":"None","EMAIL_ADDRESS":"a@b.c"}}""";
        var links = new List<AccountLinkStatusChangedEvent>();
        island.Events.AddListener<AccountLinkStatusChangedEvent>(links.Add);

        Assert.True(Finish(accounts.LinkAccountAsync("a@b.c", "secret")));
        Assert.Equal([new(AuthLinkState.Linked, "a@b.c")], links);
        Assert.True(island.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.HasManuallySavedAccountKey));
        Assert.Equal([("/link/email", token, """{"id":"a@b.c","password":"secret"}"""), ("/link/status", token, "")], server.Calls);
    }

    [Fact]
    public void What_the_server_refuses_or_says_in_new_words_is_no_success()
    {
        server.Answers["POST /link/status/email"] = """{"status":"is_in_use"}""";
        server.Answers["POST /link/status/password"] = """{"status":"Too_Famous"}""";
        Assert.Equal(EmailValidStatus.Is_In_Use, Finish(accounts.CheckEmailValidStatusAsync("a@b.c")));
        Assert.Equal(PasswordValidStatus.Unknown, Finish(accounts.CheckPasswordValidStatusAsync("secret")));
        Assert.False(Finish(accounts.LinkAccountAsync("a@b.c", "secret")));
        Assert.Null(Finish(accounts.LookUpAccountAsync("a@b.c", "secret")));
        Assert.False(Finish(accounts.ChangeAccountAsync("a@b.c", "secret")));
        Assert.Equal(token, island.Get<AuthService>().CurrentAuthToken.Token);
    }

    [Fact]
    public void Another_account_takes_over_once_this_device_belongs_to_it()
    {
        var other = $"head.{Base64Url.EncodeToString("""{"playerId":"7","exp":2000000000}"""u8)}.signature";
        server.Answers["POST /authenticate/email"] = $$"""{"jwt":"{{other}}"}""";
        Assert.False(Finish(accounts.ChangeAccountAsync("a@b.c", "secret")));
        var connected = new List<bool>();
        island.Get<INetworkService>().IsConnected.Watch(connected.Add);
        server.Answers["POST /link/device"] = "";
        Assert.True(Finish(accounts.ChangeAccountAsync("a@b.c", "secret")));
        Assert.Equal(("/link/device", other), (server.Calls[^1].Path, server.Calls[^1].Token));
        Assert.Equal([true, false], connected[..2]);
    }

    public void Dispose()
    {
        island.Dispose();
        server.Dispose();
    }

    T Finish<T>(Task<T> work)
    {
        island.Finish(work);
        return work.Result;
    }
}
