/*
 * Carries a connection test's outcome as one code; a new instance already reads Success.
 */
namespace Norvi.shared.models;

/// <summary>Reply of "connectionTest/test_connection".</summary>
public class ConnectionTestResponse
{
    public ConnectionTestErrorCode ErrorCode { get; set; }

    public enum ConnectionTestErrorCode
    {
        Success = 0,
        BadRequest = 1,
    }
}
