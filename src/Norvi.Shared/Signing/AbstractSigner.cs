namespace Norvi.shared.core;

/// <summary>The ways to key a digest.</summary>
public enum HashingAlgorithm
{
    HmacSHA1 = 0,
    HmacSHA256 = 1,
}

/// <summary>Signs requests, or checks their signatures.</summary>
public abstract class AbstractSigner
{
    /// <summary>The clock that dates the signatures.</summary>
    public virtual ITimeProvider TimeProvider { get; set; } = new DefaultTimeProvider();

    public static string ComputeHash(string data, string secretkey, HashingAlgorithm algorithm) =>
        throw new NotImplementedException();

    public static string ComputeHash(byte[] data, string secretkey, HashingAlgorithm algorithm) =>
        throw new NotImplementedException();

    public abstract void Sign(IHttpRequest request, Credentials credentials);
    public abstract bool Verify(IHttpRequest request, CredentialsStore credentialsStore);
}

/// <summary>Leaves requests as they are and accepts them all.</summary>
public class NullSigner : AbstractSigner
{
    public override void Sign(IHttpRequest request, Credentials credentials) { }
    public override bool Verify(IHttpRequest request, CredentialsStore credentialsStore) => true;
}
