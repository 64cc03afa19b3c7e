// A phone brings a video to the media service first and then names only the file. The feature that takes the
// video learns here which media asset it has become.
type Take = (userId: number, fileName: string) => Promise<string | undefined>;
let take: Take = async () => undefined;

/** The media service answers with the user's newest unused upload of that name, and counts it as used. */
export const findVideosWith = (service: Take) => {
  take = service;
};
export const takeVideo: Take = (userId, fileName) => take(userId, fileName);
