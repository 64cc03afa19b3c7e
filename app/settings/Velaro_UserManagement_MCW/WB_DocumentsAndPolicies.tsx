/*
 * Shows one menu row per document and opens its page outside the app when it is tapped. Whether a
 * browser can be opened is asked once, at initialization; until that has answered yes, a tap does
 * nothing. The browser calls report failure by a code other than '0', and each such failure is
 * traced, logged and shown to the user.
 */
import { defineComponent } from 'vue';
import { Domain_Get } from '#app/libraries/DOvuri_Lib/platform';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { logError, trace } from '#app/platform';
import { useBlock } from '#app/platform/blocks/blocks';
import { isBrowserAvailable, openBrowser } from '#app/platform/phone/browser';
import { showError } from '#app/platform/screens/messages';

/**
 * For example, `PrivacyStatementEntryPoint` gives the path
 * `/KOVA/PrivacyStatementEntryPoint.aspx`. The name goes in unescaped, so it must be fit for a
 * path as it stands.
 */
export const URL_GenerateDocumentationURL = (EntryPoint: string): string =>
  `https://${Domain_Get()}/KOVA/${EntryPoint}.aspx`;

/**
 * `page` is also the key of the row and must be unique; `handler` only names the tap in the trace.
 */
const links = [
  {
    title: 'Privacyverklaring',
    page: 'PrivacyStatementEntryPoint',
    handler: 'OnClick_PrivacyPolicy',
  },
  {
    title: 'Bedrijfsgegevens en contact',
    page: 'CorporateInfoContactEntryPoint',
    handler: 'OnClick_CorporateInfoContact',
  },
  {
    title: 'Gebruiksvoorwaarden',
    page: 'TermsOfUserEntryPoint',
    handler: 'OnClick_TermsOfUse',
  },
];

/** Links to the company's documents, which open in the phone's own browser. */
export const WB_DocumentsAndPolicies = defineComponent({
  name: 'WB_DocumentsAndPolicies',
  setup(props) {
    useBlock(props, { OnInitialize });
    // A plain variable is enough: it is read at the tap and not while rendering, so a change need
    // not redraw the rows.
    let IsOpenAvailable = false;

    function InAppBrowserFail(handler: string, message: string) {
      trace(`WB_DocumentsAndPolicies.${handler}`, 'InAppBrowserFail');
      logError('WB_DocumentsAndPolicies', message);
      showError(message);
    }
    async function OnInitialize() {
      const { code, message, value } = await isBrowserAvailable();
      if (code === '0') IsOpenAvailable = value === true;
      else InAppBrowserFail('OnInitialize', message);
    }
    async function open(page: string, handler: string) {
      if (!IsOpenAvailable) return;
      const { code, message } = await openBrowser(URL_GenerateDocumentationURL(page), 'system');
      if (code !== '0') InAppBrowserFail(handler, message);
    }

    return () => (
      <>
        {links.map(({ title, page, handler }) => (
          <MenuRow key={page} title={title} leavesApp Click={() => open(page, handler)} />
        ))}
      </>
    );
  },
});
