// The app's web build for phones: what the projects carry, and what the roads run on a played phone.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ensureBuild, root } from '../tools/setup.mjs';

export const definitionOf = (name) => join(root, `phone/environments/${name}.json`);
export const environmentOf = (name) => JSON.parse(readFileSync(definitionOf(name), 'utf8'));
export const webFolderOf = (name) => `.scratch/phone-${name}`;

export function ensureWebBuild(name) {
  const { server, pins, refusesRootedPhones } = environmentOf(name);
  const env = {
    VITE_PHONE: '1',
    VITE_SERVER_ORIGIN: server,
    VITE_PINNED: pins.length ? '1' : '',
    VITE_REFUSES_ROOTED: refusesRootedPhones ? '1' : '',
  };
  return ensureBuild({ into: webFolderOf(name), env, keepsOpenPages: false });
}

export const pushPlugin = '@capacitor-firebase/messaging';

const packageIn = (folder) => JSON.parse(readFileSync(join(root, folder, 'package.json'), 'utf8'));
/** The packages that bring a plug-in. Without a push project its plug-in would end the app at the start. */
export const pluginPackages = (hasPushProject) =>
  Object.keys(packageIn('.').dependencies).filter(
    (name) => packageIn(`node_modules/${name}`).capacitor && (hasPushProject || name !== pushPlugin),
  );
