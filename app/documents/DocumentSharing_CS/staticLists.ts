import { staticList } from '#app/platform';

/** A type's label is the title of its section in the library. */
export const FileType = staticList({
  sharedFile: { Label: 'Gedeelde documenten', Description: 'Wat het bedrijf met medewerkers deelt' },
  configFile: { Label: 'Configuratie', Description: 'Wat de app zelf gebruikt' },
});

/** With whom a file is shared. */
export const FileSharingOption = staticList({
  everyone: { Label: 'Iedereen' },
  store: { Label: 'Winkels' },
  channel: { Label: 'Kanalen' },
  role: { Label: 'Rollen' },
});
