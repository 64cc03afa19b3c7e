// What the Android project needs beyond its template.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { edit } from './files.mjs';
import { icon, plum } from './icons.mjs';

/** The phone refuses a server whose key is not one of the pins, and any connection that is not encrypted. */
function networkSecurity({ server, pins }) {
  const { protocol, hostname } = new URL(server);
  const pinSet = pins.length
    ? `<pin-set>${pins.map((pin) => `<pin digest="SHA-256">${pin}</pin>`).join('')}</pin-set>`
    : '';
  return `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <base-config cleartextTrafficPermitted="false" />
  <domain-config cleartextTrafficPermitted="${protocol === 'http:'}">
    <domain includeSubdomains="false">${hostname}</domain>
    ${pinSet}
  </domain-config>
</network-security-config>
`;
}

/** The phone's next owner or device gets no copy: the store is encrypted with a key that never leaves this phone. */
const places = ['root', 'file', 'database', 'sharedpref', 'external'];
const nothing = places.map((domain) => `<exclude domain="${domain}" path="." />`).join('');
const noCopies = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>${nothing}</cloud-backup>
  <device-transfer>${nothing}</device-transfer>
</data-extraction-rules>
`;

/** Android takes only the shape of a notification's icon: the leaves of the app's own. */
function notificationIcon() {
  const leaves = [...readFileSync(icon, 'utf8').matchAll(/<path d="([^"]+)"/g)];
  const paths = leaves.map(([, shape]) => `<path android:fillColor="#FFFFFF" android:pathData="${shape}" />`);
  return `<?xml version="1.0" encoding="utf-8"?>
<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="24dp" android:height="24dp" android:viewportWidth="26" android:viewportHeight="26">
  <group android:translateY="-0.8">${paths.join('')}</group>
</vector>
`;
}

/** How the phone shows a push by itself; the app makes the channel, and gives it its name. */
const notifications = Object.entries({
  icon: 'android:resource="@drawable/ic_notification"',
  color: 'android:resource="@color/notification"',
  channel_id: 'android:value="meldingen"',
}).map(
  ([name, value]) =>
    `        <meta-data android:name="com.google.firebase.messaging.default_notification_${name}" ${value} />\n`,
);

/** The push service's own description of the app; its key comes from the surroundings. */
const pushService = ({ appId, push, pushKey }) => ({
  project_info: { project_number: push.projectNumber, project_id: push.projectId },
  client: [
    {
      client_info: {
        mobilesdk_app_id: push.androidAppId,
        android_client_info: { package_name: appId },
      },
      api_key: [{ current_key: pushKey }],
    },
  ],
  configuration_version: '1',
});

/** The browser comes back to the app by its own scheme: after the sign-in, and from a download page. */
const ownLinks = ({ appId }) => `            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${appId}" />
            </intent-filter>
`;

/** Android tells an app only of the other apps that it names. */
const queries = ({ otherApps }) => `    <queries>
${otherApps.map(otherApp).join('')}    </queries>
`;
const otherApp = ({ scheme, androidPackage }) => `        <package android:name="${androidPackage}" />
        <intent>
            <action android:name="android.intent.action.VIEW" />
            <data android:scheme="${scheme}" />
        </intent>
`;

/** The web view would enlarge the words alone, in boxes that stay; so the phone's text size becomes the page's own. */
const textSize = `{
    @Override
    protected void load() {
        super.load();
        android.webkit.WebSettings settings = getBridge().getWebView().getSettings();
        settings.setTextZoom(100);
        settings.setDefaultFontSize(Math.round(16 * getResources().getConfiguration().fontScale));
    }
}`;

export function finishAndroid(folder, environment, version) {
  const app = join(folder, 'app');
  const resources = join(app, 'src/main/res');
  mkdirSync(join(resources, 'xml'), { recursive: true });
  const write = (path, text) => writeFileSync(join(resources, path), text);
  write('xml/network_security_config.xml', networkSecurity(environment));
  write('xml/data_extraction_rules.xml', noCopies);
  write('drawable/ic_notification.xml', notificationIcon());
  write('values/notification.xml', `<resources><color name="notification">${plum}</color></resources>\n`);
  edit(join(app, 'src/main/AndroidManifest.xml'), [
    [
      'android:allowBackup="true"',
      [
        'android:allowBackup="false"',
        'android:dataExtractionRules="@xml/data_extraction_rules"',
        'android:networkSecurityConfig="@xml/network_security_config"',
      ].join('\n        '),
    ],
    ['        </activity>', `${ownLinks(environment)}        </activity>`],
    ['android:launchMode=', 'android:windowSoftInputMode="adjustResize"\n            android:launchMode='],
    ['    </application>', `${notifications.join('')}    </application>`],
    ['</manifest>', `${queries(environment)}</manifest>`],
  ]);
  edit(join(app, 'src/main/java', ...environment.appId.split('.'), 'MainActivity.java'), [['{}', textSize]]);
  const [major, minor, patch] = version.split('.').map(Number);
  edit(join(app, 'build.gradle'), [
    ['versionCode 1', `versionCode ${major * 10_000 + minor * 100 + patch}`],
    ['versionName "1.0"', `versionName "${version}"`],
  ]);
  if (environment.pushKey)
    writeFileSync(join(app, 'google-services.json'), JSON.stringify(pushService(environment)));
}
