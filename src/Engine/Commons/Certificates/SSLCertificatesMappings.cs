/*
 * Keeps two maps in memory: from endpoint to root hash, and from root hash to subject. Adding a
 * certificate fills both, while removing an endpoint leaves its root in place. Importing replaces
 * the roots but not the endpoints, so some endpoints may lose their root, which
 * CheckForBrokenMappings logs. Load and Save convert the maps from and to parallel arrays; a
 * change is lost unless Save follows.
 */
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons.Certificates;

/// <summary>Certificate pins: which root certificate belongs to which endpoint.</summary>
public sealed class SSLCertificatesMappings(ICoreLogger? logger = null)
{
    public const string AssetName = "SSLCertificates";

    readonly ICoreLogger logger = logger ?? CoreLoggerFactory.GetLogger<SSLCertificatesMappings>();
    Dictionary<string, string> mappings = [], roots = [];

    /// <summary>From an endpoint to the hash of its root certificate.</summary>
    public IReadOnlyDictionary<string, string> Mappings => mappings;

    /// <summary>From a hash to the certificate's subject.</summary>
    public IReadOnlyDictionary<string, string> RootCertificates => roots;

    /// <summary>Null if there is no such asset.</summary>
    public static SSLCertificatesMappings? Load(ConfigAssetUtil assets, ICoreLogger? logger = null)
    {
        // Null doesn't match the pattern, so a missing or unreadable asset ends here.
        if (assets.Get<Stored>(AssetName) is not var (uris, hashes, rootHashes, rootIssuers)) return null;
        // Pair throws with this text if the two root arrays differ in length.
        var mismatch = $"there are {rootHashes.Length} rootHashes and {rootIssuers.Length} rootIssuers "
            + "after deserialization. Make sure that both types are serializable.";
        return new(logger)
        {
            mappings = ConfigAssetUtil.Pair(uris, hashes),
            roots = ConfigAssetUtil.Pair(rootHashes, rootIssuers, mismatch),
        };
    }

    /// <summary>
    /// Keys and Values of an unchanged dictionary come in the same order, so equal indexes belong
    /// together in the stored arrays.
    /// </summary>
    public void Save(ConfigAssetUtil assets) => assets.Set(
        AssetName, new Stored([.. mappings.Keys], [.. mappings.Values], [.. roots.Keys], [.. roots.Values]));

    /// <summary>
    /// Looks at the roots only. The comparison is case-sensitive, and the stored hashes have
    /// upper-case hexadecimal digits.
    /// </summary>
    public bool ContainsCertificate(string hash) => roots.ContainsKey(hash);

    /// <summary>Pins the root certificate that the endpoint presents now.</summary>
    public async Task AddCertificateAsync(string uri)
    {
        // Yields a certificate, not just its hash. Only hash and subject are kept, so it can be
        // disposed here. On null, an earlier pin of the endpoint stays as it was.
        using var root = await new ServerCertificates(logger).LoadCertificateHashAsync(uri);
        if (root is null) logger.Warn($"Could not load root certificate for {uri}");
        else AddCertificate(uri, root);
    }

    public void AddCertificate(string uri, X509Certificate certificate)
    {
        var hash = certificate.GetCertHashString();
        // Several endpoints may share a root, so finding it already there is normal.
        if (roots.TryAdd(hash, certificate.Subject))
            logger.Debug($"adding certificate also to the RootCertificates {hash} for    {certificate.Subject}");
        // Replaces an earlier pin of this endpoint; the earlier root remains in the roots.
        mappings[uri] = hash;
    }

    /// <summary>Pins a self-signed root under the file's path.</summary>
    public void AddCertificate(FileInfo file)
    {
        try
        {
            using var certificate = X509CertificateLoader.LoadCertificateFromFile(file.FullName);
            // A self-signed certificate names itself as issuer.
            if (certificate.Issuer != certificate.Subject)
            {
                logger.Error("The certificate is not a root certificate!  (must be the golden one)");
                return;
            }
            // The full path becomes the key, so RemoveCertificate needs the same full path.
            AddCertificate(file.FullName, certificate);
            logger.Debug($"adding certificate {certificate.GetCertHashString()} for    {file.FullName}");
        }
        catch (Exception failure) when (failure is CryptographicException or IOException or UnauthorizedAccessException)
        {
            // The caller learns of the failure only from the log.
            logger.Error($"Could not create and add a certificate from file {file}  --> {failure.Message}");
        }
    }

    public void RemoveCertificate(string uri)
    {
        if (mappings.Remove(uri)) logger.Debug($"Removed certificate for endpoint {uri}");
    }

    /// <summary>A root that an endpoint still uses is kept.</summary>
    public void RemoveRootCertificate(string hash)
    {
        if (!roots.TryGetValue(hash, out var subject)) return;
        // Searches all endpoints, because the map leads from endpoint to hash and not back.
        if (mappings.ContainsValue(hash))
        {
            logger.Error($"Root Certificate ( {subject} )  is currently mapped to (at least) an endpoint! ");
            return;
        }
        logger.Debug($"Removing root certificate for issuer {subject}");
        roots.Remove(hash);
    }

    /// <summary>Replaces all roots. An unreadable file or a repeated hash throws and changes nothing.</summary>
    public void ImportAllRootCertificates(DirectoryInfo directory)
    {
        // Filled apart from the current roots, which stay in use until the whole folder has been
        // read.
        var imported = new Dictionary<string, string>();
        // Only this folder is read, not its subfolders, and "A.CER" is skipped because the
        // comparison is case-sensitive. A folder without matches leaves no roots at all.
        foreach (var file in directory.EnumerateFiles().Where(file => file.Extension == ".cer"))
        {
            using var certificate = X509CertificateLoader.LoadCertificateFromFile(file.FullName);
            logger.Debug($"{certificate.Subject}   {certificate.GetCertHashString()}");
            imported.Add(certificate.GetCertHashString(), certificate.Subject);
        }
        roots = imported;
        // Must follow the assignment, as it checks the pins against the new roots.
        CheckForBrokenMappings();
    }

    public void CheckForBrokenMappings()
    {
        foreach (var (uri, _) in mappings.Where(pin => !ContainsCertificate(pin.Value)))
            logger.Warn(
                $"Could not find any Valid Certificate Hash for Endpoint  {uri}  "
                + "Please Reimport certificate for this uri");
    }

    /// <summary>
    /// The parameter names become the property names in the JSON, so renaming one makes assets
    /// saved before unreadable.
    /// </summary>
    sealed record Stored(string[] Uris, string[] CertificatesHashes, string[] RootHashes, string[] RootIssuers);
}
