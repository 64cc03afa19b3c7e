// What the media service and its storage say and hear.
import {
  binary,
  dateTime,
  type Fields,
  list,
  type RecordOf,
  type RecordType,
  record,
  text,
  wire,
} from '#app/platform';

/** A message of the service. On the wire its names begin small. */
function message<F extends Fields>(name: string, fields: F): RecordType<F> {
  const named = Object.entries(fields).map(([attribute, field]) => {
    // Only the first letter changes, so Ext_expires_in becomes ext_expires_in, and a name that
    // begins small, such as outputs, stays as it is.
    const small = attribute[0].toLowerCase() + attribute.slice(1);
    return [attribute, wire(field.wireName ?? small, field)];
  });
  // fromEntries forgets which field stands under which name. The cast holds because the attributes
  // are unchanged and only their wire names were set.
  return record(name, Object.fromEntries(named) as F);
}
/**
 * An attribute cannot yield this name by a smaller first letter, so it is set here once for the
 * messages that carry it.
 */
const odata_type = wire('@odata.type', text);

// requests

export const HTTPHeaderRec = record('HTTPHeaderRec', { Name: text, Value: text });
/**
 * The value goes into the address unencoded, so whoever fills it must have encoded it already. A
 * signature such as a%2Bb%3D would break if it were encoded twice.
 */
export const URLQueryParameterRec = record('URLQueryParameterRec', { Name: text, Value: text });
/**
 * The address is BaseURL, URLPath and the query joined as they stand, so URLPath brings its own
 * slash. Headers become an object, where the last of two equal names wins. RequestText goes before
 * RequestBinary; BlobStorageRequest looks at neither and gets its body separately.
 */
export const HTTPRequestRec = record('HTTPRequestRec', {
  BaseURL: text,
  URLPath: text,
  URLQueryParameters: list(URLQueryParameterRec),
  HTTPMethod: text,
  Headers: list(HTTPHeaderRec),
  RequestText: text,
  RequestBinary: binary,
});
export type HTTPRequestRec = RecordOf<typeof HTTPRequestRec>;

/** The options of `fetch`; `headers` is the text of a JSON object. */
export const FetchAPI_dataRec = record('FetchAPI_dataRec', {
  method: text,
  mode: text,
  cache: text,
  credentials: text,
  headers: text,
  redirect: text,
  referrerPolicy: text,
});
export type FetchAPI_dataRec = RecordOf<typeof FetchAPI_dataRec>;

/**
 * Times and durations are kept as text here, so they need converting before anybody calculates
 * with them.
 */
export const PostAccessTokenPrincipleLoginResponse2Rec = message(
  'PostAccessTokenPrincipleLoginResponse2Rec',
  {
    Token_type: text,
    Expires_in: text,
    Ext_expires_in: text,
    Expires_on: text,
    Not_before: text,
    Resource: text,
    Access_token: text,
  },
);

// storage

/** The parts of a container's signed address, as they stand in it. */
export const SasTokenParametersRec = record('SasTokenParametersRec', {
  sv: text,
  sr: text,
  sig: text,
  se: text,
  sp: text,
  AssetContainerName: text,
});
/**
 * UploadBinaryToAssetContainer takes AssetContainerName out and sends each other field as a query
 * parameter, so a field added to the record would land in the address too.
 */
export type SasTokenParametersRec = RecordOf<typeof SasTokenParametersRec>;

/**
 * GetAssetSasUrls sets ExpiryTime to one hour after the server's time, not the device's, whose
 * clock may be off.
 */
export const GetListContainerSasRequestRec = message('GetListContainerSasRequestRec', {
  Permissions: text,
  ExpiryTime: dateTime,
});
/**
 * Only the first address is taken apart. With an empty list JSSearchParts gets an empty text and
 * throws.
 */
export const GetListContainerSasResponseRec = message('GetListContainerSasResponseRec', {
  AssetContainerSasUrls: list(text),
});

// assets and transforms

export const PresetRec = message('PresetRec', { odata_type, PresetName: text });
export const OutputItemRec = message('OutputItemRec', {
  OnError: text,
  RelativePriority: text,
  Preset: PresetRec,
});

/**
 * Plain fields, not a record: they are spread into the properties of assets and of transforms, so
 * a change here reaches both.
 */
const assetProperties = {
  AssetId: text,
  Created: dateTime,
  LastModified: dateTime,
  Container: text,
  StorageAccountName: text,
  StorageEncryptionFormat: text,
};
const assetTexts = { Description: text, AlternateId: text };
/**
 * Unset texts and dates are dropped when callMediaService writes the JSON, so an upload sends at
 * most its description.
 */
export const Property_CreateAssetRec = message('Property_CreateAssetRec', {
  ...assetProperties,
  ...assetTexts,
});
export const Asset_CreateAssetRec = message('Asset_CreateAssetRec', { Properties: Property_CreateAssetRec });

/** Serves assets as well as transforms. */
export const Property_CreateTransformRec = message('Property_CreateTransformRec', {
  ...assetProperties,
  Outputs: list(OutputItemRec),
  ...assetTexts,
});
export const Asset_CreateTransformRec = message('Asset_CreateTransformRec', {
  Properties: Property_CreateTransformRec,
});

export const SystemDatumRec = message('SystemDatumRec', {
  CreatedBy: text,
  CreatedByType: text,
  CreatedAt: dateTime,
  LastModifiedBy: text,
  LastModifiedByType: text,
  LastModifiedAt: dateTime,
});
/**
 * What the service's answers about a single resource have in common.
 */
const resource = { Name: text, Id: text, Type: text };
/**
 * An answer may hold more or less than is listed here: unknown names are passed over, and a
 * missing Id or Type does not stop the reading.
 */
export const Microsoft_Media_mediaservices_assetRec = message('Microsoft_Media_mediaservices_assetRec', {
  ...resource,
  Properties: Property_CreateTransformRec,
  SystemData: SystemDatumRec,
});
export const Microsoft_Media_mediaservices_asset3Rec = message('Microsoft_Media_mediaservices_asset3Rec', {
  ...resource,
  Properties: Property_CreateTransformRec,
});
export const AssetsRec = message('AssetsRec', { Value: list(Microsoft_Media_mediaservices_assetRec) });

// jobs

/** An asset that a job reads; in the body that creates a job also one that it writes. */
export const InputRec = message('InputRec', { odata_type, AssetName: text });
/**
 * Outputs are only named here, hence InputRec; what became of them comes back as OutputItem2Rec.
 */
export const Property2Rec = message('Property2Rec', {
  input: InputRec,
  outputs: list(InputRec),
  priority: text,
});
export const PutJobRequestRec = message('PutJobRequestRec', { properties: Property2Rec });

export const DetailItemRec = message('DetailItemRec', { Code: text, Message: text });
export const ErrorRec = message('ErrorRec', {
  Code: text,
  Message: text,
  Category: text,
  Retry: text,
  Details: list(DetailItemRec),
});
/**
 * An output as the service reports it, with its own state and error beside those of the job.
 */
export const OutputItem2Rec = message('OutputItem2Rec', {
  odata_type,
  AssetName: text,
  State: text,
  Error: ErrorRec,
});
export const Property3Rec = message('Property3Rec', {
  Created: dateTime,
  State: text,
  Input: InputRec,
  LastModified: dateTime,
  Outputs: list(OutputItem2Rec),
  Priority: text,
  StartTime: dateTime,
  EndTime: dateTime,
});
export const Microsoft_Media_mediaservices_transforms_jobRec = message(
  'Microsoft_Media_mediaservices_transforms_jobRec',
  { ...resource, Properties: Property3Rec, SystemData: SystemDatumRec },
);

// streams

export const Property4Rec = message('Property4Rec', { StreamingPolicyName: text, AssetName: text });
/** The body that creates a streaming locator. */
export const PutJobRequest2Rec = message('PutJobRequest2Rec', { Properties: Property4Rec });

export const Property5Rec = message('Property5Rec', {
  AssetName: text,
  Created: dateTime,
  EndTime: dateTime,
  StreamingLocatorId: text,
  StreamingPolicyName: text,
});
export const Microsoft_Media_mediaservices_streamingLocatorRec = message(
  'Microsoft_Media_mediaservices_streamingLocatorRec',
  { ...resource, Properties: Property5Rec, SystemData: SystemDatumRec },
);

/**
 * Paths may be empty, and GetStreamingUrlForAsset then skips the protocol; otherwise it takes the
 * first path and puts the address of the streams before it.
 */
export const StreamingPathItemRec = message('StreamingPathItemRec', {
  StreamingProtocol: text,
  EncryptionScheme: text,
  Paths: list(text),
});
/** The paths at which a streaming locator offers its asset. */
export const Asset3Rec = message('Asset3Rec', {
  StreamingPaths: list(StreamingPathItemRec),
  DownloadPaths: list(text),
});

/** One address of a stream. */
export const TextTextRecord = record('TextTextRecord', { Protocol: text, Url: text });
/**
 * Made by GetStreamingUrlForAsset for our own use, so it is a plain record and not a message with
 * wire names.
 */
export type TextTextRecord = RecordOf<typeof TextTextRecord>;
