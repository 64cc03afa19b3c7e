import { Format_AddHttptoURL as formatOnServer } from './serverActions';

/** "1 reactie", "12 reacties" */
export const Format_NumberComments = (NumberOfComments = 0): string =>
  NumberOfComments === 1 ? '1 reactie' : `${NumberOfComments} reacties`;

/** The link of a post as an address that the browser can open; "" for one that it should not. */
export async function Format_AddHttptoURL(URL = ''): Promise<string> {
  const { FormattedURL } = await formatOnServer({ URL });
  return FormattedURL;
}
