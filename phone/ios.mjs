// What the iOS project needs beyond its template.
import { readFileSync, writeFileSync } from 'node:fs';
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
const pinned = ({ server, pins }) => ({
  NSPinnedDomains: {
    [new URL(server).hostname]: {
      NSPinnedLeafIdentities: pins.map((pin) => ({ 'SPKI-SHA256-BASE64': pin })),
    },
  },
});

const settings = (environment) => ({
  ...(environment.pins.length && { NSAppTransportSecurity: pinned(environment) }),
  // the browser comes back to the app by it: after the sign-in, and from a download page
  CFBundleURLTypes: [{ CFBundleURLSchemes: [environment.appId] }],
  LSApplicationQueriesSchemes: environment.otherApps.map(({ scheme }) => scheme),
  ...(environment.pushKey && { UIBackgroundModes: ['remote-notification'] }),
  NSCameraUsageDescription: 'Om een foto of video te maken voor een bericht of je profiel.',
  NSMicrophoneUsageDescription: 'Om geluid op te nemen bij een video.',
  NSPhotoLibraryUsageDescription: 'Om een foto of video te kiezen voor een bericht of je profiel.',
  NSPhotoLibraryAddUsageDescription: 'Om een foto uit een bericht te bewaren.',
});

const pushAnswers = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    func application(_ application: UIApplication, didReceiveRemoteNotification userInfo: [AnyHashable: Any], fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void) {
        NotificationCenter.default.post(name: Notification.Name("didReceiveRemoteNotification"), object: nil, userInfo: userInfo)
        // the plug-in never says that the page is done, and an app that does not say so gets no more silent pushes
        DispatchQueue.main.asyncAfter(deadline: .now() + 10) { completionHandler(.newData) }
    }
`;

/** Before the plug-in loads, which would look for a file with the same. */
const pushProject = ({
  push,
  pushKey,
}) => `let options = FirebaseOptions(googleAppID: "${push.iosAppId}", gcmSenderID: "${push.projectNumber}")
        options.projectID = "${push.projectId}"
        options.apiKey = "${pushKey}"
        FirebaseApp.configure(options: options)`;

/** The file plug-in and the check for rooted phones look at files' dates and sizes; the store wants to read why. */
const privacy = {
  NSPrivacyAccessedAPITypes: [
    {
      NSPrivacyAccessedAPIType: 'NSPrivacyAccessedAPICategoryFileTimestamp',
      NSPrivacyAccessedAPITypeReasons: ['C617.1'],
    },
  ],
};

/** The first whose web view lets the store's engine keep its files. */
const lowestVersion = '16.4';

const document = (value) =>
  `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">${plist(value)}</plist>
`;

/** Puts a file into the app: the project's lines about its pictures, once more for this one. */
function addToApp(project, name) {
  const pictures = 'Assets.xcassets';
  const about = readFileSync(project, 'utf8').match(new RegExp(`^.*${pictures}.*$`, 'gm'));
  const another = (line) =>
    line.replaceAll(pictures, name).replaceAll('504EC3', '504EC4').replace('folder.assetcatalog', 'text.xml');
  edit(
    project,
    about.map((line) => [line, `${line}\n${another(line)}`]),
  );
}

export function finishIos(folder, environment, version) {
  const app = join(folder, 'App');
  const added = plist(settings(environment)).replace(/^<dict>|<\/dict>$/g, '');
  edit(join(app, 'Info.plist'), [
    ['<string>en</string>', '<string>nl</string>'],
    ['</dict>\n</plist>', `${added}\n</dict>\n</plist>`],
  ]);
  // beside the page it would get its first colour back behind every camera and browser
  edit(join(app, 'capacitor.config.json'), [['"overlaysWebView": false', '"overlaysWebView": true']]);
  const project = join(folder, 'App.xcodeproj/project.pbxproj');
  edit(project, [
    ['MARKETING_VERSION = 1.0;', `MARKETING_VERSION = ${version};`],
    ['IPHONEOS_DEPLOYMENT_TARGET = 15.0;', `IPHONEOS_DEPLOYMENT_TARGET = ${lowestVersion};`],
  ]);
  edit(join(folder, 'Podfile'), [["platform :ios, '15.0'", `platform :ios, '${lowestVersion}'`]]);
  writeFileSync(join(app, 'PrivacyInfo.xcprivacy'), document(privacy));
  addToApp(project, 'PrivacyInfo.xcprivacy');
  if (!environment.pushKey) return;

  edit(join(app, 'AppDelegate.swift'), [
    ['import Capacitor', 'import Capacitor\nimport FirebaseCore'],
    ['// Override point for customization after application launch.', pushProject(environment)],
    ['\n    func applicationWillResignActive', `${pushAnswers}\n    func applicationWillResignActive`],
  ]);
  // as Xcode writes it: an archive for the store gets its own word
  writeFileSync(join(app, 'App.entitlements'), document({ 'aps-environment': 'development' }));
  const signing = 'CODE_SIGN_STYLE = Automatic;';
  edit(project, [[signing, `${signing}\n\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;`]]);
}
