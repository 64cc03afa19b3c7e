import { defineComponent, reactive, ref } from 'vue';
import { LocalGeneralSetting_FormatValue } from '#app/libraries/DOvuri_Lib/settings';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Button } from '#app/look/Button';
import { formatDateTime, isNullDateTime, nullDateTime } from '#app/platform';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { hardwareId } from '#app/platform/phone/buildInfo';
import { isPushAvailable } from '#app/platform/phone/push';
import { InitCloudMessaging } from '#app/sync/FirebaseMobile/device';
import { MSAL_IsExpired } from '#app/users/MSAL_Login_Lib/signIn';
import { AppUpdateIgnored } from '../../Velaro_Update_MCW/AppUpdateIgnored';
import { CloudMessaging_CheckPermissions, CloudMessaging_RegisterDevice } from '../background/push';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { Settings_Open } from '../entry/entry';
import { InitFCMResponseRec } from '../records';
import { MenuItem } from '../staticLists';
import { LocalMenuCounter, LocalUserInfo } from '../tables';
import { variables } from '../variables';

/** For support and testing: what this phone knows. No menu leads here. */
export const AppVariables = defineComponent({
  name: 'AppVariables',
  setup(props) {
    const { later } = useBlock(props, {
      async OnReady() {
        later(CheckLoginExpired, 200);
        DeviceId.value = (await hardwareId()).value ?? '';
      },
    });
    const DeviceId = ref('');
    const ExpirationDateTime = ref(nullDateTime);
    const counters = reactive({ ConversationCounter: 0, PlanningCounter: 0, SettingsCounter: 0 });

    const GetLocalUserInfoes = useSource([], () => LocalUserInfo.rows((q) => q.limit(1)), {
      after: GetLocalUserInfoesOnAfterFetch,
    });
    const GetLocalMenuCounters = useSource([], () => LocalMenuCounter.rows((q) => q.limit(5)), {
      after: OnAfterFetch_GetLocalMenuCounters,
    });
    const GetLocalGeneralSettings = useSource([], () => LocalGeneralSetting.rows((q) => q.limit(250)));

    function GetLocalUserInfoesOnAfterFetch() {
      if (variables.UseMSAL) return;
      ExpirationDateTime.value = GetLocalUserInfoes.data[0]?.PasswordExpiringDateTime ?? nullDateTime;
    }
    /** The first counter of an item, of whatever store. */
    function OnAfterFetch_GetLocalMenuCounters() {
      const first = (item: number) =>
        GetLocalMenuCounters.data.find(({ MenuItemId }) => MenuItemId === item)?.Counter ?? 0;
      counters.ConversationCounter = first(MenuItem.conversations);
      counters.PlanningCounter = first(MenuItem.planning);
      counters.SettingsCounter = first(MenuItem.settings);
    }
    async function CheckLoginExpired() {
      if (variables.UseMSAL) ExpirationDateTime.value = (await MSAL_IsExpired()).ExpirationDateTime;
    }
    async function Handler_ClearCounters() {
      await LocalMenuCounter.deleteAll();
      await GetLocalMenuCounters.refresh();
    }
    async function Handler_InitFCM() {
      JSAlert(JSON.stringify(await startPushes(), undefined, 1));
    }

    const line = (label: string, value: unknown) => (
      <WB_ListItemContentRow_v2 key={label}>
        {{ title: () => label, content: () => String(value) }}
      </WB_ListItemContentRow_v2>
    );
    return () => (
      <Layout BackButtonPressed={Settings_Open}>
        {{
          header: () => (
            <HeaderFullLayout>
              {{
                headerLeft: () => (
                  <MenuIcon MenuAction="back" BackButtonHasDifferentBehavior BackButton={Settings_Open} />
                ),
                title: () => 'App variabelen',
              }}
            </HeaderFullLayout>
          ),
          content: () => (
            <>
              <WB_Section>
                {{
                  content: () => (
                    <>
                      <WB_ListItemContentRow_v2>
                        {{
                          title: () => 'DeviceId',
                          content: () => DeviceId.value,
                          right: () => (
                            <button type="button" class="link" onClick={Handler_InitFCM}>
                              Init FCM
                            </button>
                          ),
                        }}
                      </WB_ListItemContentRow_v2>
                      {line(
                        'ExpirationDateTime',
                        isNullDateTime(ExpirationDateTime.value)
                          ? '–'
                          : formatDateTime(ExpirationDateTime.value, 'dd-MM-yyyy HH:mm'),
                      )}
                      {Object.entries(counters).map(([name, count]) => line(name, count))}
                    </>
                  ),
                }}
              </WB_Section>
              <WB_Section>
                {{
                  content: () => (
                    <div class="section-padded">
                      <Button kind="secondary" onClick={Handler_ClearCounters}>
                        {() => 'Tellers wissen'}
                      </Button>
                    </div>
                  ),
                }}
              </WB_Section>
              <WB_Section HasTitle>
                {{
                  title: () => 'Overgeslagen versies',
                  content: () => <AppUpdateIgnored />,
                }}
              </WB_Section>
              <WB_Section HasTitle>
                {{
                  title: () => 'Instellingen van de server',
                  content: () =>
                    GetLocalGeneralSettings.data.map((setting) =>
                      line(setting.Code, LocalGeneralSetting_FormatValue(setting)),
                    ),
                }}
              </WB_Section>
            </>
          ),
        }}
      </Layout>
    );
  },
});

/** The same steps as at the start of the app, and what they found. */
async function startPushes(): Promise<InitFCMResponseRec> {
  if (!isPushAvailable()) {
    const { PermissionGranted, ApplicationId, DeviceHardwareId, RegistrationId } = await InitCloudMessaging();
    return {
      HasPermissions: PermissionGranted,
      ApplicationId,
      HardwareId: DeviceHardwareId,
      Token: RegistrationId,
    };
  }
  return (await CloudMessaging_CheckPermissions()) ? CloudMessaging_RegisterDevice() : InitFCMResponseRec();
}

function JSAlert(outcome: string) {
  console.log(outcome);
  alert(outcome);
}
