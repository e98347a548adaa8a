namespace Kestrel.Tidewood.Protocol.Tests;

public class CommandsTests
{
    [Fact]
    public void A_command_is_found_by_its_code_and_by_each_of_its_messages()
    {
        var login = Commands.Of(CommandCode.Login);

        Assert.Equal((CommandCode.Login, typeof(LoginRequest), typeof(LoginResponse)),
            (login!.Code, login.Request, login.Response));
        Assert.Same(login, Commands.Of<LoginRequest>());
        Assert.Same(login, Commands.Of<LoginResponse>());
        Assert.Null(Commands.Of((CommandCode)1003));
        Assert.Throws<ArgumentException>(Commands.Of<ItemParam>);
    }
}
