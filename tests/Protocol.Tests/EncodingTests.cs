using Google.Protobuf;

namespace Kestrel.Tidewood.Protocol.Tests;

public class EncodingTests
{
    public static TheoryData<string, IMessage> Examples => new()
    {
        { "08 E8 07 10 01", new Request { CommandId = 1000, SequenceNumber = 1 } },
        { "08 01 C0 3E 00", new Request { CommandId = 1, RequestKey = 0 } },
        { "10 F9 FF FF FF FF FF FF FF FF 01 18 01", new Response { SequenceNumber = -7, StatusCode = 1 } },
        { "", new LoginRequest { Country = "" } },
        { "08 01", new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.DeclineInvitation } },
        { "", new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.AllowInvitation } },
        { "18 A6 FF FF FF FF FF FF FF FF 01", new GridParam { RotationMode = GridRotationMode.Rotated } },
        { "08 FF FF FF FF FF FF FF FF FF 01", new SocialParam { Attitude = AttitudeType.Dislike } },
        { "3A 03 01 AC 02", new BuildingParam { Skin = { 1, 300 } } },
        { "22 00", new BuildingParam { Grid = new GridParam() } },
        { "32 02 01 00", new GuildProjectContributionParam { WatchedAd = { true, false } } },
    };

    [Theory, MemberData(nameof(Examples))]
    public void Messages_have_exactly_these_bytes(string hex, IMessage message)
    {
        var bytes = Bytes(hex);

        Assert.Equal(bytes, message.ToByteArray());
        Assert.Equal(message, Wire.Read(message.GetType(), ByteString.CopyFrom(bytes)));
    }

    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
