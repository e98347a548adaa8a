using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public sealed class AccountDialogTests : IDisposable
{
    const string Ada = "ada@example.org", Password = "Grüße, du Welt!";

    readonly TestIsland home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void Whoever_registers_on_one_device_comes_in_on_another_and_can_go_back()
    {
        home.Player.Sleep(TimeSpan.FromDays(2)); // Its first token has run out.
        home.OpenSettings("Account", "Open");
        home.Fill($" {Ada} ", Password);
        home.Player.Press(Key.Enter);
        home.Read("This server sends no mail");
        home.Player.Press(Key.Enter);
        home.Read($"Linked: {Ada}");

        using var laptop = new TestIsland(guestOf: home);
        var left = IdOf(laptop);
        LogIn(laptop, Ada, Password);
        laptop.Press("Play this one", "Change island");
        laptop.Player.Until(() => IdOf(laptop) == IdOf(home) && laptop.IsOpen<RestartRequiredDialog>());
        laptop.Connect();

        laptop.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        laptop.OpenSettings("Account", "Go back", "Change island");
        laptop.Player.Until(() => IdOf(laptop) == left);
        laptop.Player.Click(laptop.Player.Wait<Button>(button => button.Icon == "refresh"));
        laptop.Player.Until(() => laptop.Loop.IsQuitting);
    }

    [Fact]
    public void Whoever_stays_takes_the_login_over_and_the_other_island_stays_reachable()
    {
        Register();
        var isUnsaved = new HasManuallySavedAccountCondition(
            home.Get<IEventsDispatcher>(), home.Get<IRemoteKeyValueStorageService>(), checkForUnsaved: true);
        home.Finish(home.Get<IAuthService>().GetAccountLinkStatusAsync());
        Assert.False(isUnsaved.Current);
        using var laptop = new TestIsland(guestOf: home);
        LogIn(laptop, Ada, Password);

        laptop.Player.Click(laptop.Player.Ui.All<AccountSaveEntry>().First().ChooseButton);
        laptop.Press("Stay");

        laptop.Read($"Linked: {Ada}");
        var left = laptop.Finish(laptop.Get<IAuthService>().GetLeftPlayersAsync());
        Assert.Equal(IdOf(home), Assert.Single(left).PlayerId);

        // The game at home loses its token, and gets a new one by itself.
        home.Player.Until(() => !home.Get<INetworkService>().IsConnected.Current);
        home.Connect();
        Assert.True(isUnsaved.Current);
        home.OpenSettings("Account");
        home.Read("Not linked");
    }

    [Theory]
    [InlineData("ada@example", Password, true, "doesn't look like")]
    [InlineData(Ada, "7 chars", true, "at least 8")]
    [InlineData("eve@example.org", Password, true, "No island has this address")]
    [InlineData(Ada, "a wrong secret", true, "The password is wrong")]
    [InlineData(Ada, Password, false, "No connection")]
    public void A_failed_login_says_why_and_leaves_the_form_open(
        string email, string password, bool isAnswered, string reason)
    {
        Register();
        using var laptop = new TestIsland(guestOf: home);
        if (!isAnswered) laptop.Wire.Say("503 No", of: "200 OK");

        LogIn(laptop, email, password);

        laptop.Read(reason);
        Assert.Equal(email, laptop.Player.Ui.All<TextField>().First().Text);
    }

    [Theory]
    [InlineData(1, "Change island", "\"jwt\"", "\"jvt\"")]
    [InlineData(1, "Change island", "200 OK\r\nContent-Length: 0", "403 No\r\nContent-Length: 0")]
    [InlineData(0, "Stay", "200 OK", "503 No")]
    public void A_failed_choice_is_shown_as_failed(int card, string confirmation, string answer, string broken)
    {
        Register();
        using var laptop = new TestIsland(guestOf: home);
        var before = IdOf(laptop);
        LogIn(laptop, Ada, Password);

        laptop.Wire.Say(broken, of: answer);
        laptop.Player.Click(laptop.Player.Ui.All<AccountSaveEntry>().ElementAt(card).ChooseButton);
        laptop.Press(confirmation);

        laptop.Read("That didn't work");
        Assert.True(laptop.IsOpen<SelectAccountDialog>());
        Assert.Equal(before, IdOf(laptop));
    }

    [Fact]
    public void Two_quick_presses_choose_only_one_island()
    {
        Register();
        using var laptop = new TestIsland(guestOf: home);
        LogIn(laptop, Ada, Password);

        foreach (var card in laptop.Player.Ui.All<AccountSaveEntry>().ToList())
            laptop.Player.ClickAt(card.ChooseButton.WindowBounds.Center);
        laptop.Player.RunFor(.5);

        Assert.Single(laptop.Player.Ui.All<ConfirmAccountSelectionDialog>());
    }

    [Fact]
    public void No_arrow_leads_away_from_a_login()
    {
        Register();
        using var laptop = new TestIsland(
            guestOf: home, configure: options => options with { HasTutorial = true }).Enter();
        laptop.OpenSettings("Account", "Open", "Log in", "Register", "Log in");
        AssertIsLeftAlone();
        laptop.Fill(Ada, Password);
        laptop.Player.Press(Key.Enter);
        laptop.Player.Click(laptop.Player.Wait<SelectAccountDialog>().All<AccountSaveEntry>().Last().ChooseButton);
        AssertIsLeftAlone();

        void AssertIsLeftAlone()
        {
            laptop.Player.RunFor(20);
            Assert.True(laptop.Get<ITutorialService>().IsTutorialGuidanceActive);
            Assert.Null(laptop.Player.Find<UiFloatingArrowBehaviour>());
        }
    }

    [Fact]
    public void What_could_not_be_asked_is_told_once_the_connection_is_back()
    {
        Register();
        home.Wire.Say("\"broken\"", of: "\"status\"");
        home.OpenSettings("Account");
        home.Read("Unknown: no connection");

        home.Wire.Restore();
        home.Wire.Cut();

        home.Read($"Linked: {Ada}");
    }

    [Theory]
    [InlineData("ada@example.net")]
    [InlineData(Ada)]
    public void A_new_address_or_password_takes_the_current_one(string address)
    {
        const string Next = "another secret";
        Register();
        home.OpenSettings("Account", "Open");
        home.Fill(address, Next, "a wrong secret");
        home.Player.Press(Key.Enter);
        home.Read("Nothing was changed");

        home.Fill(address, Next, Password);
        home.Player.Press(Key.Enter);
        home.Read("You can log in as");
        home.Player.RunFor(2);
        home.Connect();

        var lookup = home.Finish(home.Get<IAuthService>().LookUpAccountAsync(AuthType.Email, address, Next));
        Assert.Equal(IdOf(home), lookup?.Player?.PlayerId);
    }

    [Theory]
    [InlineData(true, "You can log in as")]
    [InlineData(false, "nobody can tell")]
    public void A_change_whose_answer_is_lost_is_told_as_what_it_has_become(bool canBeAsked, string told)
    {
        const string Next = "another secret";
        Register();
        home.OpenSettings("Account", "Open");
        home.Fill(Ada, Next, Password);
        home.Wire.Say("502 No\r\nContent-Length: 0", of: "200 OK\r\nContent-Length: 0");
        home.Player.Press(Key.Enter);
        if (!canBeAsked)
        {
            home.Player.Until(() => home.Lines.Any(line => line.Contains("Error during link request")));
            home.Wire.IsOpen = false;
            home.Wire.Cut();
            home.Player.RunFor(10);
        }
        home.Wire.Restore();
        home.Read(told);

        var lookup = home.Finish(home.Get<IAuthService>().LookUpAccountAsync(AuthType.Email, Ada, Next));
        Assert.Equal(IdOf(home), lookup?.Player?.PlayerId);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_computer_that_a_new_password_signs_out_says_so_and_begins_no_island_by_itself(bool logsIn)
    {
        const string Next = "another secret";
        Register();
        using var laptop = new TestIsland(guestOf: home);
        Assert.True(laptop.Finish(laptop.Get<IAuthService>().ChangeAccountAsync(AuthType.Email, Ada, Password)));
        laptop.Player.Until(() => IdOf(laptop) == IdOf(home));
        laptop.Connect();
        home.Press("Go on here");
        home.Connect();
        var accounts = home.Get<IAuthService>();
        Assert.True(home.Finish(accounts.LinkAccountAsync(AuthType.Email, Ada, Next, Password)));

        laptop.Press("Go on here");
        laptop.Read("this one was signed out");
        if (!logsIn)
        {
            laptop.Press("Begin another island");
            laptop.Player.Until(() => laptop.Loop.IsQuitting);
            Assert.NotEqual(IdOf(home), laptop.Get<IAuthService>().CurrentAuthToken.PlayerId);
            return;
        }

        laptop.Fill(Ada, Password);
        laptop.Player.Press(Key.Enter);
        laptop.Read("The password is wrong");
        laptop.Fill(Ada, Next);
        laptop.Player.Press(Key.Enter);
        laptop.Player.Until(() => !laptop.IsOpen<SignedOutDialog>());
        laptop.Connect();
        Assert.Equal(IdOf(home), IdOf(laptop));
    }

    [Fact]
    public void Whoever_has_guessed_too_often_is_told_so()
    {
        Register();
        using var laptop = new TestIsland(guestOf: home);
        for (var guess = 0; guess < 5; guess++)
            laptop.Finish(laptop.Get<IAuthService>().LookUpAccountAsync(AuthType.Email, Ada, $"{guess}"));

        LogIn(laptop, Ada, Password);

        laptop.Read("Too many tries");
    }

    [Fact]
    public void Whoever_stays_where_there_is_a_login_keeps_it()
    {
        const string Bob = "bob@example.org";
        Register();
        using var laptop = new TestIsland(guestOf: home);
        Register(laptop, Bob);
        LogIn(laptop, Ada, Password);

        laptop.Player.Click(laptop.Player.Ui.All<AccountSaveEntry>().First().ChooseButton);
        laptop.Read("Both islands keep the login");
        laptop.Press("Stay");

        laptop.Read($"Linked: {Bob}");
    }

    [Fact]
    public void An_address_that_waits_for_its_confirmation_is_asked_about_once()
    {
        Register();
        home.Wire.Say("\"Pending\",\"APPLE\":\"No \"", of: "\"Linked\",\"APPLE\":\"None\"");

        home.OpenSettings("Account", "Send again");
        home.Read($"link that was sent to {Ada}");
        home.Player.Press(Key.Escape);
        home.Player.RunFor(2);

        Assert.IsType<AccountSaveStatusDialog>(home.Get<IUiStackingService>().Front);
    }

    static long IdOf(TestIsland island) => island.Get<IPlayerService>().PlayerId.Current;

    static void LogIn(TestIsland island, string email, string password)
    {
        island.OpenSettings("Account", "Open", "Log in");
        island.Fill(email, password);
        island.Player.Press(Key.Enter);
        island.Player.RunFor(.6);
    }

    void Register() => Register(home, Ada);

    /// <summary>A token ends when its player gets another login.</summary>
    static void Register(TestIsland island, string address)
    {
        island.Ask(new SetEmailCheatRequest { Email = address, Password = Password });
        island.Get<IAuthService>().ExpireCurrentAuthToken();
    }
}
