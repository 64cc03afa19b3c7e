// What the iOS project needs beyond its template.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { edit } from './files.mjs';

function plist(value) {
  if (Array.isArray(value)) return `<array>${value.map(plist).join('')}</array>`;
  if (typeof value === 'boolean') return `<${value}/>`;
  if (typeof value === 'string') return `<string>${value}</string>`;
  const entries = Object.entries(value).map(([name, held]) => `<key>${name}</key>${plist(held)}`);
  return `<dict>${entries.join('\n')}</dict>`;
}

/** The phone refuses a server whose key is not one of the pins. */
const pinned = (host, pins) => ({
  NSPinnedDomains: {
    [host]: { NSPinnedLeafIdentities: pins.map((pin) => ({ 'SPKI-SHA256-BASE64': pin })) },
  },
});

const settings = ({ appId, server, pins }) => {
  const { hostname } = new URL(server);
  return {
    ...(pins.length && { NSAppTransportSecurity: pinned(hostname, pins) }),
    WKAppBoundDomains: [...new Set([hostname, 'localhost'])],
    // the browser comes back to the app by it after the sign-in
    CFBundleURLTypes: [{ CFBundleURLSchemes: [appId] }],
    UIBackgroundModes: ['remote-notification'],
    NSCameraUsageDescription: 'Om een foto of video te maken voor een bericht of je profiel.',
    NSMicrophoneUsageDescription: 'Om geluid op te nemen bij een video of bericht.',
    NSPhotoLibraryUsageDescription: 'Om een foto of video te kiezen voor een bericht of je profiel.',
    NSPhotoLibraryAddUsageDescription: 'Om een foto uit een bericht te bewaren.',
  };
};

const pushAnswers = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
`;

export function finishIos(folder, environment, version) {
  const app = join(folder, 'App');
  const added = plist(settings(environment)).replace(/^<dict>|<\/dict>$/g, '');
  edit(join(app, 'Info.plist'), [
    ['<string>en</string>', '<string>nl</string>'],
    ['</dict>\n</plist>', `${added}\n</dict>\n</plist>`],
  ]);
  edit(join(app, 'AppDelegate.swift'), [
    ['\n    func applicationWillResignActive', `${pushAnswers}\n    func applicationWillResignActive`],
  ]);
  writeFileSync(
    join(app, 'App.entitlements'),
    `<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0">${plist({ 'aps-environment': 'production' })}</plist>\n`,
  );
  edit(join(folder, 'App.xcodeproj/project.pbxproj'), [
    [
      'CODE_SIGN_STYLE = Automatic;',
      'CODE_SIGN_STYLE = Automatic;\n\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
    ],
    ['MARKETING_VERSION = 1.0;', `MARKETING_VERSION = ${version};`],
  ]);
}
