namespace Google.SmartLock;

/// <summary>What a device's password manager keeps of an account.</summary>
public interface ICredential
{
    /// <summary>The e-mail address.</summary>
    string ID { get; set; }
    string AccountType { get; set; }
    string Name { get; set; }
    string Password { get; set; }
    string ProfilePictureURL { get; set; }
}

/// <summary>A credential that may be logged: its text leaves the password out.</summary>
public sealed class Credential(string id, string accountType, string name, string password, string profilePictureURL) : ICredential
{
    public string ID { get; set; } = id;
    public string AccountType { get; set; } = accountType;
    public string Name { get; set; } = name;
    public string Password { get; set; } = password;
    public string ProfilePictureURL { get; set; } = profilePictureURL;

    public override string ToString() => $"Credential: ID={ID}, AccountType={AccountType}, Name={Name}, ProfilePictureURL={ProfilePictureURL}";
}
