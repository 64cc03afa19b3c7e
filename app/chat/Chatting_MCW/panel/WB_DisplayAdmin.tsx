import { defineComponent } from 'vue';

/** Marks a member who may change the group. */
export const WB_DisplayAdmin = defineComponent({
  name: 'WB_DisplayAdmin',
  setup: () => () => <span class="tag admin-tag">Beheerder</span>,
});
