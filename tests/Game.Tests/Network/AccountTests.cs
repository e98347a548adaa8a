using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class AccountTests : IDisposable
{
    const string Ada = "ada@example.org", Bob = "bob@example.org", Password = "a long secret";

    readonly TestIsland island = new();
    readonly IAccountService accounts;

    public AccountTests()
    {
        accounts = island.Get<IAccountService>();
        var (web, auth) = (island.Get<RestClient>(), island.Get<AuthService>());
        var bob = Finish(auth.RequestAuthTokenAsync("device", new("Bob's device")));
        island.Finish(web.PostAsync(auth.Address("link/email"), new AuthRequestData(Bob, Password), bob.Token));
    }

    long PlayerId => island.Get<ILoginService>().PlayerId.Current;

    [Fact]
    public void An_address_that_is_linked_counts_as_saved()
    {
        var links = new List<AccountLinkStatusChangedEvent>();
        island.Events.AddListener<AccountLinkStatusChangedEvent>(links.Add);
        Assert.Equal(AuthLinkState.None, Finish(accounts.GetAccountLinkStatusAsync()).EmailLinkState);
        Assert.False(Finish(accounts.VerifyEmailAsync(Ada)));

        Assert.True(Finish(accounts.LinkAccountAsync(Ada, Password)));
        Assert.Equal([new(AuthLinkState.Linked, Ada)], links);
        Assert.True(island.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.HasManuallySavedAccountKey));
        Assert.Equal(Ada, Finish(accounts.GetAccountLinkStatusAsync()).EmailAddress);
        Assert.True(Finish(accounts.VerifyEmailAsync(Ada)));
        Assert.Equal(PlayerId, Finish(accounts.LookUpAccountAsync(Ada, Password))?.Player?.PlayerId);
    }

    [Fact]
    public void What_the_server_refuses_or_says_in_new_words_is_no_success()
    {
        var token = island.Get<AuthService>().CurrentAuthToken;
        Assert.Equal(EmailValidStatus.Is_In_Use, Finish(accounts.CheckEmailValidStatusAsync(Bob)));
        Assert.Equal(PasswordValidStatus.Too_Short, Finish(accounts.CheckPasswordValidStatusAsync("secret")));
        island.Wire.Say("Too_Funny", of: "Too_Short");
        Assert.Equal(PasswordValidStatus.Unknown, Finish(accounts.CheckPasswordValidStatusAsync("secret")));

        Assert.False(Finish(accounts.LinkAccountAsync(Bob, Password)));
        Assert.Null(Finish(accounts.LookUpAccountAsync(Bob, "a wrong secret")));
        Assert.False(Finish(accounts.ChangeAccountAsync(Bob, "a wrong secret")));
        island.Wire.Say("403 No\r\nContent-Length: 0", of: "200 OK\r\nContent-Length: 0");
        Assert.False(Finish(accounts.ChangeAccountAsync(Bob, Password)));
        Assert.Equal(token, island.Get<AuthService>().CurrentAuthToken);
    }

    [Fact]
    public void Players_change_to_another_account_and_back()
    {
        var first = PlayerId;
        Assert.Empty(Finish(accounts.GetLeftPlayersAsync()));
        Assert.True(Finish(accounts.ChangeAccountAsync(Bob, Password)));
        island.Player.Until(() => PlayerId != first, what: "Bob");
        island.Connect();

        var left = Assert.Single(Finish(accounts.GetLeftPlayersAsync()));
        Assert.Equal(first, left.PlayerId);
        Assert.True(Finish(accounts.BringBackAsync(left)));
        island.Player.Until(() => PlayerId == first, what: "the first player");
        island.Connect();
        Assert.Empty(Finish(accounts.GetLeftPlayersAsync()));
    }

    [Fact]
    public void What_a_player_has_begun_is_not_done_in_anothers_name()
    {
        var (first, values) = (PlayerId, island.Get<IRemoteKeyValueStorageService>());
        island.Wire.Cut();
        values.Set(RemoteKeys.QuestBookSeenKey, true);
        Assert.True(Finish(accounts.ChangeAccountAsync(Bob, Password)));
        island.Player.Until(() => PlayerId != first, what: "Bob");
        island.Connect();
        Assert.False(values.Get(RemoteKeys.QuestBookSeenKey));
    }

    public void Dispose() => island.Dispose();

    T Finish<T>(Task<T> work) => island.Finish(work);
}
