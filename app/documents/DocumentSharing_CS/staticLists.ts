import { staticList } from '#app/platform';

export const FileType = staticList({
  sharedFile: { Label: 'Gedeeld document', Description: 'Staat in de documenten van de medewerkers.' },
  configFile: { Label: 'Configuratie', Description: 'Voor de app zelf; niemand ziet het in een lijst.' },
});

/** With whom a file is shared. */
export const FileSharingOption = staticList({
  everyone: { Label: 'Iedereen' },
  store: { Label: 'Winkels' },
  channel: { Label: 'Kanalen' },
  role: { Label: 'Rollen' },
});
