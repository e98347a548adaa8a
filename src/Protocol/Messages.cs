using Google.Protobuf;

namespace Kestrel.Tidewood.Protocol;

/// <summary>Sent by the client on the game connection, and answered there.</summary>
public interface IRequest<TResponse> : IMessage where TResponse : IMessage<TResponse>, new();

/// <summary>
/// A question that fails with its connection, or if no answer comes soon. All others wait, and are sent again on the
/// next connection.
/// </summary>
public interface IFailsOnConnectionLoss;

/// <summary>Sent by the server unasked.</summary>
public interface IPush : IMessage;

/// <summary>
/// Pushed on the game connection, in order with the answers. For all that answers tell as well: an older one mustn't
/// replace it.
/// </summary>
public interface IGamePush : IPush;

/// <summary>Pushed on the notification connection.</summary>
public interface INotificationPush : IPush;
