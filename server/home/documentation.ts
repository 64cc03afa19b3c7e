// The company's pages that the app opens in the phone's own browser.
import { addRoutes } from '../core/routes';

/**
 * The key is the name in the address: PasswordReset is found at /KOVA/PasswordReset.aspx. Titles
 * and texts go into the page as they are, so a < or & in them has to be written as HTML.
 */
const pages: Record<string, { title: string; text: string[] }> = {
  PrivacyStatementEntryPoint: {
    title: 'Privacyverklaring',
    text: [
      'Velaro gebruikt je naam, foto, winkel en rooster om de app te laten werken. Alleen collega’s uit je winkels zien je profiel. Bij berichten die je schreef, blijven je naam en foto staan.',
      'Je telefoonnummer zien zij pas als je dat zelf aanzet. Je gegevens worden niet met anderen gedeeld.',
    ],
  },
  CorporateInfoContactEntryPoint: {
    title: 'Bedrijfsgegevens en contact',
    text: ['VORA Wonen B.V.', 'Vragen over de app? Loop binnen bij je manager of bel het hoofdkantoor.'],
  },
  TermsOfUserEntryPoint: {
    title: 'Gebruiksvoorwaarden',
    text: [
      'Velaro is er voor medewerkers van VORA. Gebruik de app respectvol en deel niets dat in de winkel moet blijven.',
      'Log uit als je een gedeeld toestel gebruikt.',
    ],
  },
  PasswordReset: {
    title: 'Wachtwoord vergeten',
    text: [
      'Dit is een oefenomgeving: hier heeft niemand een wachtwoord.',
      'Kies op de inlogpagina wie je bent.',
    ],
  },
};

const style =
  'body{font:1rem/1.5 system-ui,sans-serif;max-width:36rem;margin:0 auto;padding:1.5rem;color:#241a22;background:#f6f3f5}h1{font-size:1.625rem;color:#5a2350}@media(prefers-color-scheme:dark){body{color:#f5eef3;background:#171216}h1{color:#edb9e1}}';

addRoutes((app) => {
  app.get<{ Params: { page: string } }>('/KOVA/:page.aspx', (request, reply) => {
    // Looks at the object's own keys only. A name such as constructor exists on every object and
    // would otherwise be taken for a page without texts.
    if (!Object.hasOwn(pages, request.params.page)) return reply.callNotFound();
    const page = pages[request.params.page];
    const text = page.text.map((line) => `<p>${line}</p>`).join('');
    // The policy allows the inline style and nothing else: a picture, script or font added to
    // these pages would not load until it is widened here.
    return reply
      .header('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'")
      .type('text/html; charset=utf-8')
      .send(
        `<!doctype html><html lang="nl"><meta name="viewport" content="width=device-width"><title>${page.title}</title><style>${style}</style><h1>${page.title}</h1>${text}</html>`,
      );
  });
});
